/*
 * Checks that teaching the batch shader grey a second time changes nothing, and that a fragment
 * shader which already has an `end` of its own is refused.
 */
import { generateTextureBatchBitGl } from "pixi.js";
import { expect, test } from "vitest";
import { teachGrey } from "./grey";

test("a second renderer meets the grey of the first, and another shader than the known one is refused", () => {
  teachGrey(4);
  const { fragment } = generateTextureBatchBitGl(4);
  const known = { ...fragment };
  teachGrey(4);
  expect(fragment).toEqual(known);

  Object.assign(generateTextureBatchBitGl(5).fragment!, { end: "finalColor = outColor;" });
  expect(() => teachGrey(5)).toThrow("has changed");
});
