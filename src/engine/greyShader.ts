import { type Container, generateTextureBatchBitGl, ViewContainer } from "pixi.js";

/** PixiJS passes a "round pixels" flag (0 or 1) per vertex; we add 2 for "draw grey". */
export const GREY = 2;

/** A warm, light grey, like that of disabled buttons. */
const GREY_GLSL = "vec3(1., .95, .88) * mix(dot(finalColor.rgb, vec3(.33, .65, .12)), finalColor.a, .14)";

/** PixiJS's condition for rounding a vertex's position to whole pixels. */
const IS_ROUNDED = "aTextureIdAndRound.x == 1.";

/** Several renderers share them. */
const patchedShaders = new WeakSet<object>();

/** Call it after a renderer is created, and before the first frame. */
export function addGreyToShader(maxTextures: number) {
  const bit = generateTextureBatchBitGl(maxTextures);
  if (patchedShaders.has(bit)) return;
  const { vertex, fragment } = bit as Record<"vertex" | "fragment", Record<string, string>>;
  const isKnown =
    bit === generateTextureBatchBitGl(maxTextures) &&
    vertex.header?.includes("in vec2 aTextureIdAndRound;") &&
    vertex.end?.includes(IS_ROUNDED) &&
    fragment.main?.includes("outColor = ") &&
    !fragment.end;
  if (!isKnown)
    throw new Error("PixiJS's batch shader has changed: adapt addGreyToShader to the new version");
  patchedShaders.add(bit);
  vertex.header += "out float vGrey;\n";
  vertex.main += `vGrey = aTextureIdAndRound.x >= ${GREY}. ? 1. : 0.;\n`;
  vertex.end = vertex.end!.replace(IS_ROUNDED, `mod(aTextureIdAndRound.x, ${GREY}.) == 1.`);
  fragment.header += "in float vGrey;\n";
  fragment.end = `finalColor.rgb = mix(finalColor.rgb, ${GREY_GLSL}, vGrey);\n`;
}

/** Grey views are drawn in the same batches as others. */
export function paintGrey(view: Container, grey: boolean) {
  if (!(view instanceof ViewContainer)) return;
  const flags = view as { _roundPixels: number };
  flags._roundPixels = (flags._roundPixels % GREY) + (grey ? GREY : 0);
  // Upload the vertex data again: it contains the flag.
  view.unload();
  const group = view.parentRenderGroup;
  if (group) group.structureDidChange = true;
}
