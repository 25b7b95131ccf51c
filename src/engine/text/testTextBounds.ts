/*
 * Finds the box around the painted pixels of a label by running its texture's painting again on a
 * separate canvas, since the texture itself keeps no canvas to read. The result is converted from
 * pixels to the label's units.
 */
import { context2d, createCanvas } from "../createCanvas";
import { Label } from "./Label";
import type { TextTextureSource } from "./TextTextureSource";

/** Relative to the label, y pointing down. */
export function inkBoundsOf(label: Label) {
  // Must come first: until `repaint` has stored a painting, the source's default one draws
  // nothing.
  Label.paintWaiting();
  const { texture, bounds } = label.view;
  const source = texture.source as TextTextureSource;
  const { pixelWidth: width, pixelHeight: height } = source;
  const context = context2d(createCanvas(width, height));
  source.painting(context, 0, height);
  const { data } = context.getImageData(0, 0, width, height);
  // Starts inside out, so the first painted pixel sets all four sides; without any, left stays
  // greater than right.
  const box = { left: width, top: height, right: 0, bottom: 0 };
  for (let pixel = 0; pixel < width * height; pixel++) {
    if (data[4 * pixel + 3] === 0) continue;
    const [x, y] = [pixel % width, Math.floor(pixel / width)];
    box.left = Math.min(box.left, x);
    box.right = Math.max(box.right, x + 1);
    box.top = Math.min(box.top, y);
    box.bottom = Math.max(box.bottom, y + 1);
  }
  const unit = bounds.width / width;
  return {
    left: bounds.minX + box.left * unit,
    top: bounds.minY + box.top * unit,
    right: bounds.minX + box.right * unit,
    bottom: bounds.minY + box.bottom * unit,
  };
}
