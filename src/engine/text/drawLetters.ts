import { readableColorOn } from "./contrast";
import {
  FONT_SIZE,
  fontOf,
  type TextFragment,
  type TextLayout,
  type TextLine,
  type TextStyle,
} from "./layout";

function fillColorOf({ color, stroke, backgroundColor }: TextStyle) {
  if (!backgroundColor) return color;
  return readableColorOn(stroke?.[1] ? stroke[0] : backgroundColor, color);
}

/** More than enough: outlines reach only half their width beyond the letters. */
export function outlineMarginOf({ lines }: TextLayout) {
  const pieces = lines.flatMap((line) => line.pieces);
  return Math.max(0, ...pieces.map(({ run }) => run.style.stroke?.[1] ?? 0)) + 1;
}

/** Time that each text takes besides its letters, as a number of letters. */
const PAINT_OVERHEAD = 4;

/** Estimated time, as a number of letters without outlines. */
export function paintCostOf({ lines }: TextLayout) {
  const pieces = lines.flatMap((line) => line.pieces);
  const letters = pieces.reduce(
    (sum, { text, run }) => sum + text.length * (run.style.stroke?.[1] ? 2 : 1),
    0,
  );
  return letters && letters + PAINT_OVERHEAD;
}

/** All outlines are drawn first, so that none covers a neighbouring letter. */
export function drawLetters(context: CanvasRenderingContext2D, lines: TextLine[], resolution: number) {
  const pieces = lines.flatMap((line) => line.pieces).filter(({ run }) => !run.gap);
  const drawAt = ({ run, x, y }: TextFragment, draw: (scale: number) => void) => {
    const scale = run.style.size / FONT_SIZE;
    context.save();
    // Letters are sharpest with their baseline on a whole pixel.
    context.transform(scale, 0, 0, scale, x, Math.round(y * resolution) / resolution);
    context.font = fontOf(run.style);
    context.globalAlpha = run.alpha ?? 1;
    draw(scale);
    context.restore();
  };
  context.lineJoin = "round";
  for (const piece of pieces) {
    const [color, width] = piece.run.style.stroke ?? [];
    if (!color || !width) continue;
    drawAt(piece, (scale) => {
      context.strokeStyle = color;
      context.lineWidth = width / scale;
      context.strokeText(piece.text, 0, 0);
    });
  }
  for (const piece of pieces) {
    const { style } = piece.run;
    drawAt(piece, (scale) => {
      context.fillStyle = fillColorOf(style);
      context.fillText(piece.text, 0, 0);
      if (style.underline)
        context.fillRect(0, FONT_SIZE * 0.12, piece.width / scale, Math.max(1 / scale, FONT_SIZE / 14));
    });
  }
}
