/*
 * Turns the attributes of a text element into `TextData` and measures how much space such a text
 * takes. `readText` merges three layers, from weakest to strongest: defaults that partly depend on
 * the surrounding box, the named styles, and the element's own attributes. `measureText` then
 * works on the finished data alone, with one canvas context that all calls share, so it sets the
 * font anew each time.
 */
import { createCanvas } from "@napi-rs/canvas";
import {
  backgroundOfColor,
  colors,
  type TextStyle,
  textBackgrounds,
  textStyles,
} from "../../../sandbox/styles";
import type { TextData } from "../../../src/uikit/packageFormat";
import { OWN_FAMILY } from "../fontFiles";
import { didYouMean } from "../Mistake";
import type { Element } from "../xml";
import type { Box } from "./Box";

const context = createCanvas(1, 1).getContext("2d");

export function readText(element: Element, text: string, outer: Box): TextData {
  const style: TextStyle = { size: 22, color: colors.ink, align: alignOf(element, outer) };
  // Several styles may be listed, separated by spaces. They are applied in order, so a later one
  // overrides what an earlier one has set.
  for (const name of element.text("style")?.split(/\s+/) ?? [])
    Object.assign(
      style,
      textStyles[name] ??
        element.fail(`there is no style "${name}"${didYouMean(name, Object.keys(textStyles))}`),
    );
  const stroke = element.number("stroke");
  return {
    text,
    size: element.number("letters") ?? style.size!,
    color: readColor(element, "color") ?? style.color!,
    ground: backgroundOf(element, style),
    weight: element.number("weight") ?? style.weight,
    align: element.choice("align", ["left", "center", "right"]) ?? style.align,
    valign: element.choice("valign", ["top", "middle", "bottom"]),
    lineHeight: element.number("lineHeight") ?? style.lineHeight,
    stroke:
      stroke === undefined
        ? style.stroke
        : [readColor(element, "strokeColor") ?? style.stroke?.[0] ?? colors.ink, stroke],
    underline: element.flag("underline"),
    italic: element.flag("italic"),
    singleLine: element.flag("singleLine"),
    autoSize: element.choice("fit", ["none", "both", "height", "shrink"]) ?? fitOf(element, outer),
  };
}

/**
 * The text's colours are adjusted to it. Undefined if they must stay as they are, also if different pages have
 * different backgrounds.
 */
function backgroundOf(element: Element, style: TextStyle) {
  const explicit = element.choice("on", ["paper", "dark", "any"]);
  if (explicit) return explicit === "any" ? undefined : textBackgrounds[explicit];
  const backgroundByColor = ({ attributes }: Element) => backgroundOfColor[attributes.color ?? ""];
  const background = backgroundByColor(element) ?? style.on ?? "paper";
  // A page without a colour of its own, or with one that implies no background, counts as having
  // the element's. If the element is on "paper" and one page's colour implies "dark", no single
  // adjustment fits and the result is undefined.
  const changes = element.children.some((when) => (backgroundByColor(when) ?? background) !== background);
  return changes ? undefined : textBackgrounds[background];
}

function alignOf({ name, attributes }: Element, { isRow, align }: Box) {
  if (name === "input") return "left";
  if (attributes.center === "true" || attributes.center === "x") return "center";
  if ("left" in attributes || "fill" in attributes) return "left";
  if ("right" in attributes) return "right";
  return isRow || align === "spread" || align === "stretch" ? "left" : align;
}

/** In a column, the text's width counts as fixed: it is the column's. */
function fitOf({ name, attributes }: Element, { isRow }: Box): TextData["autoSize"] {
  if (name === "input") return "none";
  const has = (...names: string[]) => names.every((one) => one in attributes);
  const isFree = ["center", "fill", "left", "right", "top", "bottom"].some((side) => has(side));
  const fills = (axis: string) => attributes.fill === "true" || attributes.fill === axis;
  // The last case is a text in a column without any attachment. In a row the same text has a free
  // width and gets "both"; with only a `width` it gets "height", and with a `size` "shrink".
  const isWide = has("width") || has("size") || fills("x") || has("left", "right") || (!isRow && !isFree);
  const isHigh = has("height") || has("size") || fills("y") || has("top", "bottom");
  return !isWide ? "both" : isHigh ? "shrink" : "height";
}

export function readColor(element: Element, attribute: string) {
  const name = element.text(attribute);
  // A missing attribute stays undefined, so that callers can fall back to a style or default. Hex
  // colours may have two more digits after the first six.
  if (name === undefined || /^#[0-9a-f]{6}([0-9a-f]{2})?$/i.test(name)) return name;
  return (
    colors[name] ??
    element.fail(
      `there is no colour "${name}"${didYouMean(name, Object.keys(colors))}; or write it as "#RRGGBB"`,
    )
  );
}

const lineHeightOf = ({ lineHeight, size }: TextData) => lineHeight ?? Math.round(size * 1.3);

/** `width`: maximum of a line. */
export function measureText(data: TextData, width = Number.POSITIVE_INFINITY) {
  context.font = `${data.weight ?? 700} ${data.size}px ${OWN_FAMILY}`;
  let lines = 0;
  let widest = 0;
  // Markup within a text, such as `[color=#fff]`, takes no space.
  for (const paragraph of (data.text ?? "").replace(/\[\/?\w+(=[^\]]*)?\]|<[^>]*>/g, "").split("\n")) {
    let line = 0;
    lines++;
    // Chinese text may break after every character, Latin text only between words.
    for (const piece of paragraph.match(/[!-\u024f]+\s*|./gu) ?? []) {
      const length = context.measureText(piece).width;
      // The tolerance of 0.5 absorbs rounding, so a text fits into the width measured for it. A
      // piece wider than the whole line isn't split: `line > 0` keeps it from leaving an empty
      // line before it.
      if (line > 0 && line + length > width + 0.5) {
        lines++;
        line = 0;
      }
      line += length;
      widest = Math.max(widest, line);
    }
  }
  // An empty text still counts as one line: its width is 0, but at size 22 its height is 22 * 1.3,
  // rounded to 29.
  return { width: Math.ceil(Math.min(widest, width)), height: lines * lineHeightOf(data) };
}
