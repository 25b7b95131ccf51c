import { context2d, createCanvas } from "../createCanvas";
import { clearWidthCache, font } from "./layout";

const SIZE = 20;

/** Missing characters are drawn as boxes, which all look the same, or have an unusual width. */
export function lacksChineseFont() {
  if (typeof FontFace === "undefined") return false;
  const one = drawLetter("江");
  return one.pixels === drawLetter("湖").pixels || Math.abs(one.width - SIZE) > 1;
}

function drawLetter(letter: string) {
  const context = context2d(createCanvas(SIZE, SIZE));
  context.font = `${SIZE}px ${font.family}`;
  context.textBaseline = "top";
  context.fillText(letter, 0, 0);
  return {
    width: context.measureText(letter).width,
    pixels: context.getImageData(0, 0, SIZE, SIZE).data.join(),
  };
}

/** Texts that are set from now on prefer it. */
export async function addFont(family: string, weight: number, bytes: Uint8Array) {
  const face = new FontFace(family, bytes as Uint8Array<ArrayBuffer>, { weight: String(weight) });
  document.fonts.add(await face.load());
  if (!font.family.includes(`"${family}"`)) font.family = `"${family}", ${font.family}`;
  clearWidthCache();
}
