/** Text colours come from texts and tables that don't know the background, so they are adjusted to it. */

type Rgb = [red: number, green: number, blue: number];

const MIN_CONTRAST = 4.5;
/** Replace white on a light background, and black on a dark one. */
const INK = "#2A1A1C";
const CREAM = "#FFF3D9";
/** Largest distance of each channel (0 to 1) from white; from black, twice this. */
const NEAR_WHITE_OR_BLACK = 0.1;
/** Replaces pure green on a dark background, where it would be too bright. */
const GREEN = "#63D588";

const adjustedColors = new Map<string, string>();

/**
 * An unreadable or too bright text colour is darkened or lightened just enough, or replaced by `INK`, `CREAM` or
 * `GREEN`.
 */
export function readableColorOn(background: string, color: string) {
  const key = background + color;
  let known = adjustedColors.get(key);
  if (!known) {
    // An animated colour creates many entries.
    if (adjustedColors.size > 1000) adjustedColors.clear();
    adjustedColors.set(key, (known = adjust(background, color)));
  }
  return known;
}

/** From 1 for equal colours to 21 for black and white. */
export function contrast(one: string, other: string) {
  const [first, second] = [parse(one), parse(other)];
  return first && second ? contrastOf(first.rgb, second.rgb) : Number.NaN;
}

function adjust(backgroundColor: string, color: string) {
  const [background, textColor] = [parse(backgroundColor)?.rgb, parse(color)];
  if (!background || !textColor) return color;
  const { rgb, alpha } = textColor;
  const darkens = contrastOf([0, 0, 0], background) > contrastOf([1, 1, 1], background);
  if (!darkens && isPureGreen(rgb)) return GREEN + alpha;
  if (contrastOf(rgb, background) >= MIN_CONTRAST) return color;
  if (darkens && Math.min(...rgb) > 1 - NEAR_WHITE_OR_BLACK) return INK + alpha;
  if (!darkens && Math.max(...rgb) < 2 * NEAR_WHITE_OR_BLACK) return CREAM + alpha;
  let [faint, clear] = [lightnessOf(rgb), darkens ? 0 : 1];
  for (let step = 0; step < 10; step++) {
    const middle = (faint + clear) / 2;
    if (contrastOf(withLightness(rgb, middle), background) >= MIN_CONTRAST) clear = middle;
    else faint = middle;
  }
  const bytes = withLightness(rgb, clear).map((part) => Math.round(part * 255));
  return `#${bytes.map((byte) => byte.toString(16).padStart(2, "0")).join("")}${alpha}`;
}

/** "#RGB" or "#RRGGBB", with or without alpha digits. */
function parse(color: string) {
  const digits = /^#[0-9a-f]{3,4}$/i.test(color) ? color.replace(/\w/g, "$&$&") : color;
  if (!/^#([0-9a-f]{2}){3,4}$/i.test(digits)) return undefined;
  const part = (at: number) => Number.parseInt(digits.slice(at, at + 2), 16) / 255;
  const rgb: Rgb = [part(1), part(3), part(5)];
  return { rgb, alpha: digits.slice(7) };
}

const isPureGreen = ([red, green, blue]: Rgb) => green > 0.8 && Math.max(red, blue) < 0.2;

const lightnessOf = (rgb: Rgb) => (Math.max(...rgb) + Math.min(...rgb)) / 2;

/** Keeps the hue and saturation. */
function withLightness(rgb: Rgb, lightness: number): Rgb {
  const own = lightnessOf(rgb);
  const maxChroma = (of: number) => 1 - Math.abs(2 * of - 1);
  const spread = maxChroma(own) > 0 ? maxChroma(lightness) / maxChroma(own) : 0;
  const moved = (part: number) => Math.round((lightness + (part - own) * spread) * 255) / 255;
  return [moved(rgb[0]), moved(rgb[1]), moved(rgb[2])];
}

function contrastOf(one: Rgb, other: Rgb) {
  const ratio = (luminanceOf(one) + 0.05) / (luminanceOf(other) + 0.05);
  return Math.max(ratio, 1 / ratio);
}

function luminanceOf([red, green, blue]: Rgb) {
  const linear = (part: number) => (part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4);
  return 0.2126 * linear(red) + 0.7152 * linear(green) + 0.0722 * linear(blue);
}
