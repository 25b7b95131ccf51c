/*
 * Splits a text with markup into runs that each have one style. `parseMarkup` walks through the
 * tokens with a stack of frames: a start tag pushes a changed copy of the top frame, an end tag
 * cuts the stack back, and text takes the style on top. `escapeMarkup` is the counterpart for
 * texts that must appear literally.
 */
import type { TextRun, TextStyle } from "#engine";
import { UIPackage } from "./packages";

export interface InlineImage {
  src: string;
  width?: number;
  height?: number;
  offset: number;
}

export interface MarkedRun extends TextRun {
  image?: InlineImage;
}

export interface MarkupOptions {
  /** HTML-like elements such as `<font>` too, not only tags such as `[b]`. */
  elements?: boolean;
  underlineLinks?: boolean;
}

interface Frame {
  tag: string;
  style: TextStyle;
  alpha?: number;
  link?: string;
}

/** Tags and entities. A backslash makes the next `[`, `<`, `&` or `\` an ordinary character. */
const TOKENS =
  /\\([\\[<&])|\[(\/?)(color|size|b|i|u)(?:=([^\]]*))?\]|<(\/?)([a-z]+)((?:=|\s|\/)[^>]*)?>|&(lt|gt|amp|quot|nbsp);/gi;

/**
 * Other elements stay in the text as typed. `p` and `span` change no style, but being listed makes
 * their tags disappear.
 */
const ELEMENTS = /^(font|color|size|outline|b|i|u|a|p|span|br|img)$/i;

const entities: Record<string, string> = { lt: "<", gt: ">", amp: "&", quot: '"', nbsp: "\u00a0" };

/** Unknown markup is kept as text; known end tags without a start tag are ignored. */
export function parseMarkup(text: string, style: TextStyle, options: MarkupOptions = {}): MarkedRun[] {
  // Without a special character there is nothing to parse; an empty text gives no run.
  if (!/[\\[<&]/.test(text)) return text ? [{ text, style }] : [];
  const runs: MarkedRun[] = [];
  // The base frame is never closed, since `close` ignores index 0, so there is always a top frame
  // to read.
  const frames: Frame[] = [{ tag: "", style }];
  let end = 0;
  const add = (piece: string) => {
    if (piece === "") return;
    const { style, alpha, link } = frames.at(-1)!;
    const last = runs.at(-1);
    // Styles are compared by identity, which suffices because a frame without style changes keeps
    // the same object. Images have a gap and are never extended with text.
    const isSame = last && !last.gap && last.style === style && last.alpha === alpha && last.link === link;
    if (isSame) last.text += piece;
    else runs.push({ text: piece, style, alpha, link });
  };
  const open = (tag: string, value: string) => {
    const top = frames.at(-1)!;
    const next: Frame = { ...top, tag };
    const changes = styleOf(tag, value, options);
    if (changes.style) next.style = { ...top.style, ...changes.style };
    if (changes.alpha !== undefined) next.alpha = changes.alpha;
    if (changes.link !== undefined) next.link = changes.link;
    // Pushed even if the value was invalid and changed nothing, so that the end tag finds its own
    // start tag.
    frames.push(next);
  };
  const close = (tag: string) => {
    const index = frames.findLastIndex((frame) => frame.tag === tag);
    // Also drops frames opened after the matching one, which settles end tags in the wrong order.
    if (index > 0) frames.length = index;
  };

  for (const match of text.matchAll(TOKENS)) {
    const [whole, escaped, closing, bracket, value = "", closingElement, element, attributes = "", entity] =
      match;
    add(text.slice(end, match.index));
    end = match.index + whole.length;
    if (escaped) add(escaped);
    else if (bracket) closing ? close(bracket.toLowerCase()) : open(bracket.toLowerCase(), value);
    else if (!options.elements) add(whole);
    else if (entity) add(entities[entity.toLowerCase()]!);
    else if (!ELEMENTS.test(element!)) add(whole);
    else if (closingElement) close(element!.toLowerCase());
    else if (/^br$/i.test(element!)) add("\n");
    else if (/^img$/i.test(element!)) {
      const image = imageOf(attributes);
      const { style, link } = frames.at(-1)!;
      const item = UIPackage.getItemByURL(image.src);
      // Each side is decided separately: first the attribute, then the size of the package item,
      // then the font size.
      const gap = {
        width: image.width ?? item?.width ?? style.size,
        height: image.height ?? item?.height ?? style.size,
        offset: image.offset,
      };
      runs.push({ text: "", style, link, gap, image });
    } else open(element!.toLowerCase(), attributes);
  }
  add(text.slice(end));
  return runs;
}

/** For texts from players. */
export const escapeMarkup = (text: string) => text.replace(/[\\[<&]/g, "\\$&");

function styleOf(
  tag: string,
  value: string,
  { underlineLinks }: MarkupOptions,
): Partial<Omit<Frame, "style">> & { style?: Partial<TextStyle> } {
  // An element's value still begins with "=", a bracket tag's doesn't. It has to go first, as a
  // quote is only removed at the very start or end: ="20" becomes 20.
  const plain = value
    .replace(/^\s*=\s*/, "")
    .replace(/^['"]|['"]$/g, "")
    .trim();
  switch (tag) {
    case "color":
      return colorOf(plain);
    case "font": {
      // A missing size becomes NaN, which fails the comparison below and leaves the size
      // unchanged.
      const size = Number(attribute(value, "size"));
      const color = attribute(value, "color");
      const { style, alpha } = color ? colorOf(color) : {};
      return { alpha, style: { ...style, ...(size > 0 ? { size } : {}) } };
    }
    case "size":
      return Number(plain) > 0 ? { style: { size: Number(plain) } } : {};
    case "b":
      return { style: { weight: 700 } };
    case "i":
      return { style: { italic: true } };
    case "u":
      return { style: { underline: true } };
    case "outline":
      return {
        style: { stroke: [attribute(value, "color") ?? "#2A1A1C", Number(attribute(value, "width")) || 2] },
      };
    case "a":
      return { link: attribute(value, "href") ?? "", style: underlineLinks ? { underline: true } : {} };
    default:
      return {};
  }
}

/** "#RRGGBB", the same without "#", a colour name, or "#alpha128" for opacity. */
function colorOf(value: string): { alpha?: number; style?: Partial<TextStyle> } {
  // An unreadable number counts as 0, which makes the text invisible.
  if (value.startsWith("#alpha")) return { alpha: (Number(value.slice(6)) || 0) / 255 };
  // Comes before the test for names, because six letters such as "facade" would pass as a name
  // too.
  if (/^[0-9a-f]{6}([0-9a-f]{2})?$/i.test(value)) return { style: { color: `#${value}` } };
  return /^(#[0-9a-f]{3,8}|[a-z]+)$/i.test(value) ? { style: { color: value } } : {};
}

function attribute(attributes: string, name: string) {
  // The name must follow a space or the start, so `width` isn't found inside a longer name. It
  // goes into the pattern unescaped and has to be a plain word.
  const match = new RegExp(`(?:^|\\s)${name}\\s*=\\s*(?:'([^']*)'|"([^"]*)"|([^\\s'"/>]+))`, "i").exec(
    attributes,
  );
  return match ? (match[1] ?? match[2] ?? match[3]) : undefined;
}

/** Units upwards. */
const RAISED = 5;

function imageOf(attributes: string): InlineImage {
  // Without the attribute the image isn't raised at all, whereas an offset of 0 gives 5 and one of
  // 3 gives 8.
  const offset = Number.parseFloat(attribute(attributes, "offset") ?? "");
  // 0 and unreadable numbers become undefined, so that the caller falls back to another size.
  const number = (name: string) => Number.parseFloat(attribute(attributes, name) ?? "") || undefined;
  return {
    src: attribute(attributes, "src") ?? "",
    width: number("width"),
    height: number("height"),
    offset: Number.isNaN(offset) ? 0 : RAISED + offset,
  };
}
