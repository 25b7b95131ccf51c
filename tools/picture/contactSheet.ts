/*
 * Arranges captioned pictures in a grid and returns it as a PNG. All cells have the size of the
 * largest picture, and one common scale keeps the proportions.
 */
import { createCanvas, loadImage } from "@napi-rs/canvas";
import { OWN_FAMILY } from "../content/fontFiles";

/** In pixels, without gaps and captions. */
const MAX_SIZE = 1800;
const GAP = 8;
const CAPTION = 28;

export interface Tile {
  caption: string;
  png: Buffer;
  isFaulty?: boolean;
}

/** In as many columns as show the pictures largest. */
export async function contactSheet(tiles: Tile[]) {
  const images = await Promise.all(tiles.map(({ png }) => loadImage(png)));
  const width = Math.max(...images.map((image) => image.width));
  const height = Math.max(...images.map((image) => image.height));
  // Tries each number of columns, never enlarging. Four tiles of 720x1280 get a scale of 0.35 in
  // one column, 0.70 in two or three, and 0.63 in four; two wins, as the sort is stable and the
  // rows are equal too. At least one tile is needed.
  const [{ columns, rows, scale }] = tiles
    .map((_, index) => {
      const columns = index + 1;
      const rows = Math.ceil(tiles.length / columns);
      return { columns, rows, scale: Math.min(1, MAX_SIZE / columns / width, MAX_SIZE / rows / height) };
    })
    .sort((a, b) => b.scale - a.scale || a.rows - b.rows);
  const step = { x: Math.round(width * scale) + GAP, y: Math.round(height * scale) + CAPTION };
  const canvas = createCanvas(columns * step.x + GAP, rows * step.y + GAP);
  const context = canvas.getContext("2d");
  context.fillStyle = "#15212b";
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.font = `18px ${OWN_FAMILY}`;
  context.imageSmoothingQuality = "high";
  tiles.forEach(({ caption, isFaulty }, index) => {
    const image = images[index];
    const x = GAP + (index % columns) * step.x;
    // This is the picture's top edge; its caption stands in the strip above.
    const y = CAPTION + Math.floor(index / columns) * step.y;
    context.fillStyle = isFaulty ? "#ff7a6b" : "#fff3d9";
    context.fillText(caption, x, y - 7, step.x - GAP);
    context.drawImage(image, x, y, image.width * scale, image.height * scale);
  });
  return canvas.encode("png");
}
