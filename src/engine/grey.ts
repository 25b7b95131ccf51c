import { type Container, generateTextureBatchBitGl, ViewContainer } from "pixi.js";

/** PixiJS hands a flag for whole pixels to every corner it draws, 0 or 1; this value of it means grey. */
export const GREY = 2;

/** The grey is that of pale, warm stone, like the buttons that are drawn disabled. */
const STONE = "vec3(1., .95, .88) * mix(dot(finalColor.rgb, vec3(.33, .65, .12)), finalColor.a, .14)";

/** Parts of shaders that know grey. A second renderer gets the one that the first has taught. */
const taught = new WeakSet<object>();

/** Teaches the shader of all batches to draw corners without colour. Before the first frame, once a renderer is there. */
export function addGreyToShader(maxTextures: number) {
  const bit = generateTextureBatchBitGl(maxTextures);
  if (taught.has(bit)) return;
  const { vertex, fragment } = bit as Record<"vertex" | "fragment", Record<string, string>>;
  const isKnown =
    bit === generateTextureBatchBitGl(maxTextures) &&
    vertex.header?.includes("in vec2 aTextureIdAndRound;") &&
    vertex.end?.includes("if(aTextureIdAndRound.x == 1.)") &&
    fragment.main?.includes("outColor = ") &&
    !fragment.end;
  if (!isKnown) throw new Error("the shader of PixiJS has changed, and can't be taught grey as before");
  taught.add(bit);
  vertex.header += "out float vGrey;\n";
  vertex.main += `vGrey = aTextureIdAndRound.x == ${GREY}. ? 1. : 0.;\n`;
  fragment.header += "in float vGrey;\n";
  fragment.end = `finalColor.rgb = mix(finalColor.rgb, ${STONE}, vGrey);\n`;
}

/** Lets a view be drawn grey, or in its colours again. It costs nothing more than any other picture. */
export function paintGrey(view: Container, grey: boolean) {
  if (!(view instanceof ViewContainer)) return;
  (view as { _roundPixels: number })._roundPixels = grey ? GREY : 0;
  // What the card has been given of the view still holds the old flag.
  view.unload();
  const group = view.parentRenderGroup;
  if (group) group.structureDidChange = true;
}
