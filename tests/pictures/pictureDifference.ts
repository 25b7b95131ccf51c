import { readFileSync } from "node:fs";
import { join } from "node:path";
import { createCanvas, type ImageData, loadImage } from "@napi-rs/canvas";
import { contactSheet } from "../../tools/picture/contactSheet";

/** `npm run references` creates them again. */
export const REFERENCES = join(import.meta.dirname, "references");

/**
 * Another browser version may smooth edges differently. Each pixel is averaged with its neighbours and may differ by
 * PIXEL_TOLERANCE (of 255). In each square (SQUARE_SIZE wide), MAX_DEVIATIONS pixels may differ more. Counting over the
 * whole picture would miss small errors.
 */
const PIXEL_TOLERANCE = 40;
const SQUARE_SIZE = 16;
const MAX_DEVIATIONS = 8;

/** Returns undefined if the picture matches, otherwise one that shows both and their difference. */
export async function differenceFromReference(name: string, png: Buffer) {
  const reference = readFileSync(join(REFERENCES, `${name}.png`));
  const [wanted, found] = await Promise.all([reference, png].map(pixelsOf));
  const { width, height } = found;
  if (width !== wanted.width || height !== wanted.height)
    throw new Error(`the picture ${name} has a different size than its reference`);
  const canvas = createCanvas(width, height);
  const context = canvas.getContext("2d");
  const marks = context.createImageData(width, height);
  const deviations = new Map<string, number>();
  for (let y = 0; y < height; y++)
    for (let x = 0; x < width; x++) {
      const amount = deviationAt(wanted, found, x, y);
      const isFar = amount > PIXEL_TOLERANCE;
      const square = `${Math.floor(x / SQUARE_SIZE)} ${Math.floor(y / SQUARE_SIZE)}`;
      if (isFar) deviations.set(square, (deviations.get(square) ?? 0) + 1);
      marks.data.set(isFar ? [255, 64, 64, 255] : [amount, amount, amount, 255], (y * width + x) * 4);
    }
  if (Math.max(0, ...deviations.values()) <= MAX_DEVIATIONS) return undefined;
  context.putImageData(marks, 0, 0);
  return contactSheet([
    { caption: "reference", png: reference },
    { caption: "now", png, isFaulty: true },
    { caption: "difference", png: await canvas.encode("png") },
  ]);
}

async function pixelsOf(png: Buffer) {
  const image = await loadImage(png);
  const context = createCanvas(image.width, image.height).getContext("2d");
  context.drawImage(image, 0, 0);
  return context.getImageData(0, 0, image.width, image.height);
}

/** In the colour channel that differs most. */
function deviationAt(wanted: ImageData, found: ImageData, x: number, y: number) {
  const { width, height } = found;
  const sums = [0, 0, 0];
  let count = 0;
  for (let row = Math.max(y - 1, 0); row <= Math.min(y + 1, height - 1); row++)
    for (let column = Math.max(x - 1, 0); column <= Math.min(x + 1, width - 1); column++, count++)
      for (let part = 0; part < sums.length; part++) {
        const at = (row * width + column) * 4 + part;
        sums[part] += found.data[at] - wanted.data[at];
      }
  return Math.max(...sums.map(Math.abs)) / count;
}
