/*
 * Patches the shared batch shader twice and expects one change. The refusal uses 5 textures,
 * because the shader for 4 is already patched and returns early.
 */
import { generateTextureBatchBitGl } from "pixi.js";
import { expect, test } from "vitest";
import { addGreyToShader } from "./greyShader";

test("grey can be added for a second renderer, and an unknown PixiJS shader is refused", () => {
  addGreyToShader(4);
  const { fragment } = generateTextureBatchBitGl(4);
  const known = { ...fragment };
  addGreyToShader(4);
  expect(fragment).toEqual(known);

  Object.assign(generateTextureBatchBitGl(5).fragment!, { end: "finalColor = outColor;" });
  expect(() => addGreyToShader(5)).toThrow("has changed");
});
