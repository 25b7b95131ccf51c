import { fontOf, type Layout, type Line, type TextStyle } from "./layout";
import { legibleOn } from "./legible";

/** The colour in which letters of this style are painted. */
export function paintOf({ color, stroke, ground }: TextStyle) {
  if (!ground) return color;
  return legibleOn(stroke?.[1] ? stroke[0] : ground, color);
}

/** How far outlines reach beyond the letters. */
export function edgeOf({ lines }: Layout) {
  const pieces = lines.flatMap((line) => line.pieces);
  return Math.max(0, ...pieces.map(({ run }) => run.style.stroke?.[1] ?? 0)) + 1;
}

/** What a text costs before its first letter, counted in letters. */
const OVERHEAD = 4;

/** What painting takes, counted in letters; one with an outline counts twice. */
export function effortOf({ lines }: Layout) {
  const pieces = lines.flatMap((line) => line.pieces);
  const letters = pieces.reduce(
    (sum, { text, run }) => sum + text.length * (run.style.stroke?.[1] ? 2 : 1),
    0,
  );
  return letters && letters + OVERHEAD;
}

/** Draws laid-out text: all outlines first, so that none covers a neighbour's letter. */
export function drawLetters(context: CanvasRenderingContext2D, lines: Line[], resolution: number) {
  // Strokes of letters are sharpest on whole pixels.
  const onPixel = (y: number) => Math.round(y * resolution) / resolution;
  const pieces = lines.flatMap((line) => line.pieces).filter(({ run }) => !run.gap);
  context.lineJoin = "round";
  for (const { run, text, x, y } of pieces) {
    const { stroke, letterSpacing } = run.style;
    if (!stroke?.[1]) continue;
    context.font = fontOf(run.style);
    context.letterSpacing = `${letterSpacing}px`;
    context.globalAlpha = run.alpha ?? 1;
    [context.strokeStyle, context.lineWidth] = stroke;
    context.strokeText(text, x, onPixel(y));
  }
  for (const { run, text, x, y, width } of pieces) {
    const { size, underline, letterSpacing } = run.style;
    context.font = fontOf(run.style);
    context.letterSpacing = `${letterSpacing}px`;
    context.globalAlpha = run.alpha ?? 1;
    context.fillStyle = paintOf(run.style);
    context.fillText(text, x, onPixel(y));
    if (underline) context.fillRect(x, y + size * 0.12, width, Math.max(1, size / 14));
  }
}
