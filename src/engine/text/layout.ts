import { context2d, createCanvas } from "../canvas";

export interface TextStyle {
  size: number;
  color: string;
  weight: number;
  italic: boolean;
  underline: boolean;
  /** Outline colour and width, drawn under the fill. */
  stroke?: readonly [color: string, width: number];
  /** The colour behind the letters. Theirs is fitted to it where they are painted; with an outline, to that. */
  backgroundColor?: string;
}

/** A stretch of text in one style, or a gap that something else is drawn into. */
export interface TextRun {
  text: string;
  style: TextStyle;
  /** 0 to 1. */
  alpha?: number;
  /** What a tap on this run names. */
  link?: string;
  gap?: {
    width: number;
    height: number;
    /** Moved up by this much. */
    offset: number;
    /** It leaves its line as high as the letters make it. */
    mayOverhang?: boolean;
  };
}

export interface LayoutOptions {
  /** Lines are broken at this width. */
  width?: number;
  align?: "left" | "center" | "right";
  /** The least height of a line. */
  lineHeight?: number;
  singleLine?: boolean;
}

/** A piece of a run on one line. y is the baseline; for a gap, its lower edge. */
export interface TextFragment {
  run: TextRun;
  text: string;
  x: number;
  y: number;
  width: number;
}

export interface TextLine {
  pieces: TextFragment[];
  width: number;
  top: number;
  height: number;
}

export interface TextLayout {
  lines: TextLine[];
  width: number;
  height: number;
}

export const font = {
  /** One stack for all texts: the platforms' own Chinese fonts behind the one the game is drawn for. */
  family: '"Noto Sans CJK SC", "Noto Sans SC", "PingFang SC", "Microsoft YaHei", sans-serif',
  /** In sizes of the letters: from line to line, and from a line's top to the foot of its letters. */
  leading: 1.3,
  ascent: 1.02,
};

/** Letters are measured and painted in this one size, and scaled: each size of a font takes a browser long to set up. */
export const FONT_SIZE = 100;

export const fontOf = ({ weight, italic }: TextStyle) =>
  `${italic ? "italic " : ""}${weight} ${FONT_SIZE}px ${font.family}`;

/** Breaks runs into lines. Chinese breaks between any two letters, other words only between words. */
export function layoutText(runs: readonly TextRun[], options: LayoutOptions = {}): TextLayout {
  const limit = options.singleLine ? Number.POSITIVE_INFINITY : (options.width ?? Number.POSITIVE_INFINITY);
  const lines: TextLine[] = [];
  let pieces: TextFragment[] = [];
  let x = 0;
  const endLine = (style: TextStyle) => {
    lines.push(lineOf(pieces, style, options.lineHeight ?? 0));
    pieces = [];
    x = 0;
  };
  const place = (run: TextRun, text: string, width: number) => {
    const last = pieces.at(-1);
    if (last?.run === run && !run.gap) {
      last.text += text;
      last.width += width;
    } else pieces.push({ run, text, x, y: 0, width });
    x += width;
  };

  for (const run of runs) {
    if (run.gap) {
      if (x > 0 && x + run.gap.width > limit) endLine(run.style);
      place(run, "", run.gap.width);
      continue;
    }
    for (const word of wordsOf(run.text)) {
      if (word === "\n") {
        if (options.singleLine) place(run, " ", measureWidth(" ", run.style));
        else endLine(run.style);
        continue;
      }
      const width = measureWidth(word, run.style);
      if (x > 0 && x + width > limit + ROUNDING) endLine(run.style);
      if (width <= limit || word.length === 1) {
        if (x > 0 || word !== " " || lines.length === 0) place(run, word, width);
        continue;
      }
      for (const letter of word) {
        const letterWidth = measureWidth(letter, run.style);
        if (x > 0 && x + letterWidth > limit) endLine(run.style);
        place(run, letter, letterWidth);
      }
    }
  }
  const lastStyle = runs.at(-1)?.style;
  if (lastStyle) endLine(lastStyle);
  return alignLines(lines, options);
}

function lineOf(pieces: TextFragment[], style: TextStyle, least: number): TextLine {
  let height = Math.max(least, pieces.length ? 0 : style.size * font.leading);
  for (const { run } of pieces)
    height = Math.max(
      height,
      run.gap && !run.gap.mayOverhang ? run.gap.height : run.style.size * font.leading,
    );
  const last = pieces.at(-1);
  return { pieces, width: last ? last.x + last.width : 0, top: 0, height };
}

function alignLines(lines: TextLine[], { width, align = "left" }: LayoutOptions): TextLayout {
  const widest = Math.max(0, ...lines.map((line) => line.width));
  const room = width ?? widest;
  let top = 0;
  for (const line of lines) {
    line.top = top;
    const shift = align === "left" ? 0 : (room - line.width) * (align === "center" ? 0.5 : 1);
    const size = Math.max(0, ...line.pieces.map(({ run }) => (run.gap ? 0 : run.style.size)));
    const baseline = top + (line.height - size * font.leading) / 2 + size * font.ascent;
    for (const piece of line.pieces) {
      piece.x += shift;
      const { gap } = piece.run;
      piece.y = gap ? top + (line.height + gap.height) / 2 - gap.offset : baseline;
    }
    top += line.height;
  }
  return { lines, width: widest, height: top };
}

/** Widths add up to a hair more than what they were measured as in one go. */
const ROUNDING = 0.01;

/**
 * What may not be torn apart: a line break, a space, a word with the marks that cling to it. Closing marks
 * stay with the letter before them, opening ones with the letter behind.
 */
const WORDS =
  /\n|\s|[(（《「『【“‘]*(?:[\p{Script=Latin}\p{Nd}\p{Script=Cyrillic}]+(?:[.,:'’%+/-]+[\p{Script=Latin}\p{Nd}]+)*|[^\s])[)）》」』】”’。，、；：！？.,;:!?%…]*/gu;

const wordsOf = (text: string) => text.match(WORDS) ?? [];

/** Of words, by the cut of their letters. */
const widths = new Map<number, Map<string, number>>();
let measuring: CanvasRenderingContext2D | undefined;

/** Chinese letters are all as wide as each other, so one is measured for all. */
const CHINESE = /[\u4e00-\u9fff]/g;
/** Numbers change all the time, and digits don't kern: they are measured one by one. */
const NUMBER = /^[\d.]{2,}$/;

export function measureWidth(text: string, style: TextStyle): number {
  const { size, weight, italic } = style;
  const kind = italic ? -weight : weight;
  let known = widths.get(kind);
  if (!known) widths.set(kind, (known = new Map()));
  let width = 0;
  for (const sample of NUMBER.test(text) ? text : [text.replace(CHINESE, "江")])
    width += known.get(sample) ?? measureAnew(sample, style, known);
  return (width * size) / FONT_SIZE;
}

function measureAnew(text: string, style: TextStyle, known: Map<string, number>) {
  measuring ??= context2d(createCanvas(1, 1));
  measuring.font = fontOf(style);
  const { width } = measuring.measureText(text);
  if (known.size > 5000) known.clear();
  known.set(text, width);
  return width;
}

/** For when a font has arrived after texts were measured without it. */
export function clearWidthCache() {
  widths.clear();
}
