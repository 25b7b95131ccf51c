import { context2d, createCanvas } from "../createCanvas";

export interface TextStyle {
  size: number;
  color: string;
  weight: number;
  italic: boolean;
  underline: boolean;
  /** Outline, drawn behind the letters. */
  stroke?: readonly [color: string, width: number];
  /** Not drawn: the text colour is adjusted to be readable on it or, if there is one, on the outline. */
  backgroundColor?: string;
}

/** A part of a text with one style, or a gap for something else, such as a picture. */
export interface TextRun {
  text: string;
  style: TextStyle;
  /** From 0 to 1. */
  alpha?: number;
  /** Reported when the player taps this part of the text. */
  link?: string;
  gap?: {
    width: number;
    height: number;
    /** Distance by which the gap is raised from the middle of its line. */
    offset: number;
    /** Otherwise the line grows to the gap's height. */
    mayOverhang?: boolean;
  };
}

export interface LayoutOptions {
  /** Room for each line. */
  width?: number;
  align?: "left" | "center" | "right";
  /** Minimum. */
  lineHeight?: number;
  singleLine?: boolean;
  /** Lines that are too long begin at the left edge, however they are aligned. */
  clips?: boolean;
}

/** The part of a run that is on one line. `y` is the text's baseline, or the gap's lower edge. */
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
  /** The font that the game is designed for, then the platforms' own Chinese fonts. */
  family: '"Noto Sans CJK SC", "Noto Sans SC", "PingFang SC", "Microsoft YaHei", sans-serif',
  /** Distance between two lines, and from a line's top to its baseline, as multiples of the font size. */
  leading: 1.3,
  ascent: 1.02,
};

/**
 * Texts are measured and painted in this size only, and then scaled: browsers are slow to set up each size of a font.
 */
export const FONT_SIZE = 100;

export const fontOf = ({ weight, italic }: TextStyle) =>
  `${italic ? "italic " : ""}${weight} ${FONT_SIZE}px ${font.family}`;

/**
 * Chinese text can break between any two characters (see `WORDS` for punctuation), other text only between words,
 * unless a word is wider than the line. If possible, no paragraph ends with a single Chinese character on a line of its
 * own.
 */
export function layoutText(runs: readonly TextRun[], options: LayoutOptions = {}): TextLayout {
  const limit = options.singleLine ? Number.POSITIVE_INFINITY : (options.width ?? Number.POSITIVE_INFINITY);
  const lines: TextLine[] = [];
  let pieces: TextFragment[] = [];
  let x = 0;
  /** The current line continues a paragraph. */
  let isContinued = false;
  const endLine = (style: TextStyle) => {
    lines.push(lineOf(pieces, style, options.lineHeight ?? 0));
    pieces = [];
    x = 0;
    isContinued = true;
  };
  const endParagraph = (style: TextStyle) => {
    if (isContinued && pieces.length === 1 && CHINESE_CHARACTER.test(pieces[0]!.text)) joinLoneCharacter();
    endLine(style);
    isContinued = false;
  };
  /** Moves the last word of the line before to the paragraph's last line. */
  const joinLoneCharacter = () => {
    const before = lines[lines.length - 1]!.pieces;
    const end = before.at(-1);
    if (!end) return;
    const text = end.text.trimEnd();
    const word = wordsOf(text).at(-1);
    if (!word) return;
    const start = text.length - word.length;
    const kept = before.slice(0, -1);
    if (start > 0) {
      const part = end.text.slice(0, start);
      kept.push({ ...end, text: part, width: measureWidth(part, end.run.style) });
    }
    if (kept.reduce((sum, piece) => sum + piece.text.length, 0) < 2) return;
    const lone = pieces[0]!;
    lines[lines.length - 1] = lineOf(kept, end.run.style, options.lineHeight ?? 0);
    pieces = [];
    x = 0;
    const moved = end.text.slice(start);
    place(end.run, moved, measureWidth(moved, end.run.style));
    place(lone.run, lone.text, lone.width);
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
        else endParagraph(run.style);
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
  if (lastStyle) endParagraph(lastStyle);
  return alignLines(lines, options);
}

function lineOf(pieces: TextFragment[], style: TextStyle, minHeight: number): TextLine {
  let height = Math.max(minHeight, pieces.length ? 0 : style.size * font.leading);
  for (const { run } of pieces)
    height = Math.max(
      height,
      run.gap && !run.gap.mayOverhang ? run.gap.height : run.style.size * font.leading,
    );
  const last = pieces.at(-1);
  return { pieces, width: last ? last.x + last.width : 0, top: 0, height };
}

function alignLines(lines: TextLine[], { width, align = "left", clips }: LayoutOptions): TextLayout {
  const widest = Math.max(0, ...lines.map((line) => line.width));
  const room = width ?? widest;
  let top = 0;
  for (const line of lines) {
    line.top = top;
    const free = clips ? Math.max(0, room - line.width) : room - line.width;
    const shift = align === "left" ? 0 : free * (align === "center" ? 0.5 : 1);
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

/** The words' measured widths can add up to slightly more than the width of the whole text. */
const ROUNDING = 0.01;

/**
 * Line breaks, spaces and words (or single Chinese characters). Closing punctuation stays with the character before it,
 * opening punctuation with the one after it.
 */
const WORDS =
  /\n|\s|[(（《「『【“‘]*(?:[\p{Script=Latin}\p{Nd}\p{Script=Cyrillic}]+(?:[.,:'’%+/-]+[\p{Script=Latin}\p{Nd}]+)*|[^\s])[)）》」』】”’。，、；：！？.,;:!?%…]*/gu;

const CHINESE_CHARACTER = /^[\u4e00-\u9fff]\p{P}*$/u;

const wordsOf = (text: string) => text.match(WORDS) ?? [];

/** Of words, by font weight and style. */
const widths = new Map<number, Map<string, number>>();
let measuring: CanvasRenderingContext2D | undefined;

/** All have the same width, so only one is measured. */
const CHINESE = /[\u4e00-\u9fff]/g;
/** Numbers change often, so their digits are measured one by one and cached. Digits have no kerning. */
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

/** Call this when a font has been loaded. */
export function clearWidthCache() {
  widths.clear();
}
