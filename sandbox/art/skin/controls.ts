/*
 * Draws the controls of the user interface as SVG strings, sized by the caller or fixed. Most
 * stack a few shapes from `../svg`, the lowest first, with a vertical gradient for depth. The
 * colour tables below also define the allowed style names, so types, lists and drawings stay in
 * step when an entry is added.
 */
import { box, COLOR, disc, line, notchedLine, paint, place, ring, verticalGradient } from "../svg";

const BUTTON = {
  primary: { top: COLOR.cinnabarLight, face: COLOR.cinnabar, lip: COLOR.cinnabarDark, line: "#FFD98F" },
  secondary: { top: "#4FB09C", face: "#277A6D", lip: COLOR.jadeDark, line: "#BDE9D2" },
  disabled: { top: COLOR.stoneLight, face: COLOR.stone, lip: COLOR.stoneDark, line: "#D8D0C5" },
};
export type ButtonStyle = keyof typeof BUTTON;
/**
 * `Object.keys` is typed as returning plain strings, hence the cast. The order is that of the
 * table.
 */
export const BUTTON_STYLES = Object.keys(BUTTON) as ButtonStyle[];

/**
 * `satisfies` checks that each entry is a pair, which spreading it into `verticalGradient` in
 * `progressFill` relies on, and still keeps the exact keys for `ProgressColor`.
 */
const PROGRESS = {
  jade: ["#8FE3B5", COLOR.jade],
  cinnabar: ["#FF9C6E", "#C8321F"],
  gold: ["#FFEFA3", "#DE9128"],
  water: ["#BFEBFF", "#3A86C8"],
} satisfies Record<string, [string, string]>;
export type ProgressColor = keyof typeof PROGRESS;
export const PROGRESS_COLORS = Object.keys(PROGRESS) as ProgressColor[];

/** The darkest colour, used as the outline of the text. */
export const edgeOf = (style: ButtonStyle) => BUTTON[style].lip;

export function button(width: number, height: number, style: ButtonStyle) {
  // Inside this function `line` is a colour and hides the imported function of the same name.
  const { top, face, lip, line } = BUTTON[style];
  // A pale area over the upper part. At 200 x 80 its sides end at y = 32 and its lower edge sags
  // to 36.8 in the middle, halfway to the control point at 41.6. From a height of 50 on, the sides
  // end no higher than the corners, which reach down to y = 20.
  const shine = `M5 ${height * 0.4}V20Q5 4 20 4H${width - 20}Q${width - 5} 4 ${width - 5} 20V${height * 0.4}Q${width / 2} ${height * 0.52} 5 ${height * 0.4}Z`;
  return [
    box(width, height, 1, 18, paint(lip)),
    box(width, height - 6, 2, 17, `fill="${verticalGradient(top, face)}"`),
    `<path d="${shine}" fill="#fff" opacity=".13"/>`,
    notchedLine(width, height - 6, 7, 8, line),
  ].join("");
}

/** The picture is 64 wide, the visible button 55. */
export const roundButton = (symbol: string, fill = verticalGradient(COLOR.dusk, COLOR.night)) =>
  ring(32, 32, 26, fill) + line(symbol, COLOR.cream, 6);

/** The client turns it while a tapped button waits for the server. */
export const spinner = () =>
  disc(28, 28, 27, `fill="${COLOR.night}" opacity=".72"`) +
  line("M28 11A17 17 0 1 1 13.3 19.5", COLOR.bronzeLight, 6);

/** Above a panel, 64 high. The selected one overlaps the panel by 4. */
export function tab(width: number, active: boolean) {
  // The selected tab starts 6 higher and ends at 68 instead of 64, which gives the overlap of 4.
  const [top, foot] = active ? [2, 68] : [8, 64];
  const fill = active
    ? verticalGradient(COLOR.cream, COLOR.paper)
    : verticalGradient(COLOR.lacquerLight, COLOR.lacquer);
  // The path isn't closed: the fill still covers the whole shape, but an outline leaves the bottom
  // open, so no line separates the selected tab from its panel.
  return `<path d="M5 ${foot}V${top + 16}q0-16 16-16H${width - 21}q16 0 16 16V${foot}" ${paint(fill)}/>`;
}

/** A button for one of a few options within a page. */
export const chip = (width: number, isChosen: boolean) =>
  box(
    width,
    52,
    1,
    25,
    isChosen
      ? paint(verticalGradient(BUTTON.secondary.top, BUTTON.secondary.face))
      : paint(verticalGradient(COLOR.cream, COLOR.paperShade), COLOR.paperEdge),
  );

/** Background of the home screen's bottom bar, 128 high. */
export const pageBar = (width: number) =>
  `<path d="M0 20H${width}V128H0Z" fill="${verticalGradient(COLOR.lacquer, COLOR.lacquerDark)}"/>` +
  `<path d="M0 18H${width}" ${paint("none", COLOR.ink, 3)}/><path d="M0 21H${width}" ${paint("none", COLOR.bronze, 3)}/>`;

/** Raised, behind the current page's button in the bottom bar. */
export function pagePlate(width: number) {
  const plate = `M6 128V26Q6 4 28 4H${width - 28}Q${width - 6} 4 ${width - 6} 26V128`;
  // The same path is drawn twice. The bronze line, 3 wide, covers the middle of the ink line, 7
  // wide, and leaves 2 of ink on either side.
  return `<path d="${plate}" ${paint(verticalGradient("#A8613C", "#4A221C"), COLOR.ink, 7)}/><path d="${plate}" ${paint("none", COLOR.bronzeLight, 3)}/>`;
}

/** Without its knob. */
export const toggle = (on: boolean) =>
  box(
    96,
    48,
    2,
    22,
    paint(
      on ? verticalGradient(COLOR.jade, COLOR.jadeLight) : verticalGradient(COLOR.stoneDark, COLOR.stone),
    ),
  );

/** Knob of switches and sliders, 40 wide. */
export const bead = () =>
  disc(20, 20, 18.5, paint(verticalGradient(COLOR.cream, COLOR.bronze), COLOR.ink, 3)) +
  disc(20, 20, 9, `fill="${verticalGradient(COLOR.bronze, COLOR.bronzeLight)}"`);

/** 40 x 40. */
export const checkBox = (ticked: boolean) =>
  place(3, 3, box(34, 34, 1.5, 8, paint(verticalGradient("#E6D3AD", COLOR.cream), COLOR.ink, 3))) +
  (ticked ? line("M11 21L18 28L31 10", COLOR.ink, 10) + line("M11 21L18 28L31 10", COLOR.jade, 5) : "");

/** 40 x 40. */
export const radio = (chosen: boolean) =>
  disc(20, 20, 16.5, paint(verticalGradient("#E6D3AD", COLOR.cream), COLOR.ink, 3)) +
  (chosen ? disc(20, 20, 8.5, paint(verticalGradient(COLOR.jadeLight, COLOR.jade))) : "");

/**
 * The gradient is darker at the top than at the bottom, the reverse of `chip`, so the field looks
 * sunken.
 */
export const inputField = (width: number, height: number) =>
  box(width, height, 1, 12, paint(verticalGradient("#E6D3AD", "#F5E9CF"), COLOR.bronzeDark));

/**
 * The radius of half the height rounds the ends fully, as in `progressFill`. For a trough 26 high
 * and a fill 20 high the radii are 13 and 10, so the gap of 3 stays even around the ends.
 */
export const trough = (width: number, height: number) =>
  box(width, height, 1, height / 2, paint(verticalGradient("#1A1114", "#4A3530")));

/** Lies 3 px inside the bar's edge. */
export const progressFill = (width: number, height: number, color: ProgressColor) =>
  box(width, height, 0, height / 2, `fill="${verticalGradient(...PROGRESS[color])}"`) +
  place(
    height / 2,
    height * 0.12,
    box(width - height, height * 0.22, 0, height * 0.11, 'fill="#fff" opacity=".5"'),
  );

/** 40 x 40. `turn`: degrees clockwise from pointing right. */
export const arrow = (turn: number) =>
  `<g transform="rotate(${turn} 20 20)">${line("M14 7L27 20L14 33", COLOR.ink, 12)}${line("M14 7L27 20L14 33", COLOR.bronzeLight, 6)}</g>`;
