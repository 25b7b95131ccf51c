import { box, COLOR, disc, line, mirrored, mix, notchedLine, paint, place, verticalGradient } from "../svg";

/** In windows with tabs below the title, the paper panel begins at y = 140. */
export const windowFrame = (width: number, height: number, sheetTop = 76) =>
  box(width, height, 1.5, 28, paint(verticalGradient(COLOR.lacquerLight, COLOR.lacquerDark), COLOR.ink, 3)) +
  box(width, height, 6, 23, paint("none", verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), 2.5)) +
  fittings(width, height) +
  place(16, sheetTop, sheet(width - 32, height - sheetTop - 16));

/** On the corners. The lower ones are mirrored, but still lit from above. */
function fittings(width: number, height: number) {
  const pair = (top: string, bottom: string) =>
    mirrored(
      width,
      `<path d="M1 62V29A28 28 0 0 1 29 1H62C58 13 48 14 38 14C22 14 14 22 14 38C14 48 13 58 1 62Z" ${paint(verticalGradient(top, bottom))}/>${disc(17, 17, 3.5, `fill="${COLOR.bronzeDark}"`)}`,
    );
  return `${pair(COLOR.bronzeLight, COLOR.bronze)}<g transform="translate(0 ${height}) scale(1 -1)">${pair(COLOR.bronze, COLOR.bronzeLight)}</g>`;
}

/** With space for a title between them, 400 x 56. */
export const titleClouds = () =>
  mirrored(
    400,
    line(
      "M84 32H20C6 32 4 14 17 14C26 14 27 25 19 25M70 32C80 32 82 20 72 19C68 10 52 10 49 19C41 16 34 22 36 32",
      COLOR.bronze,
      3,
    ),
  );

export const popupFrame = (width: number, height: number) =>
  box(width, height, 1.5, 24, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), COLOR.ink, 3)) +
  place(7, 7, sheet(width - 14, height - 14));

/** Behind titles, and behind some labels and buttons. */
export const plaque = (width: number, height: number) =>
  box(width, height, 1.5, 20, paint(verticalGradient(COLOR.lacquerLight, COLOR.lacquerDark), COLOR.ink, 3)) +
  notchedLine(width, height, 7, 10, COLOR.bronze);

export const sheet = (width: number, height: number) =>
  box(width, height, 1, 16, paint(verticalGradient(COLOR.paper, COLOR.paperShade))) +
  notchedLine(width, height, 9, 12, COLOR.paperEdge);

/** Hides the lower end of a scrolling list while there is more below. `background`: the colour behind the list. */
export function mist(width: number, height: number, background = mix(COLOR.paper, COLOR.paperShade, 0.88)) {
  const color = `stop-color="${background}"`;
  return `<linearGradient id="mist" x2="0" y2="1"><stop ${color} stop-opacity="0"/><stop offset="1" ${color}/></linearGradient><path d="M0 0H${width}V${height}H0Z" fill="url(#mist)"/>`;
}

/** Lighter than `sheet`. Groups related things. */
export const card = (width: number, height: number, edge = COLOR.paperEdge, lineWidth = 2) =>
  box(width, height, lineWidth / 2, 12, paint(COLOR.cream, edge, lineWidth));

/** Stands out: for finished tasks, on dark backgrounds and above other things. */
export const raisedCard = (width: number, height: number) =>
  box(width, height, 1, 14, paint(COLOR.bronze)) + box(width, height, 5, 10, `fill="${COLOR.cream}"`);

/** For example behind the player's equipment on the home screen. */
export const panel = (width: number, height: number) =>
  box(width, height, 0, 20, `fill="${COLOR.night}" opacity=".3"`) +
  notchedLine(width, height, 6, 12, COLOR.bronzeDark);

export const wall = (width: number, height: number) =>
  `<path d="M0 0H${width}V${height}H0Z" fill="${verticalGradient("#4A2B2C", "#2E1A1E")}"/>`;

/** At the bottom of a screen. Buttons are placed on it. */
export const foot = (width: number, height: number) =>
  `<path d="M0 0H${width}V${height}H0Z" fill="${verticalGradient(COLOR.lacquer, COLOR.lacquerDark)}"/>` +
  line(`M0 2H${width}`, COLOR.ink, 4) +
  line(`M0 6H${width}`, COLOR.bronze, 3);

/** Between a fight or a landscape and the wall below it. */
export const ledge = (width: number) =>
  `<path d="M0 0H${width}V16H0Z" fill="${COLOR.ink}"/><path d="M0 3H${width}V13H0Z" fill="${verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark)}"/>`;

export const toast = (width: number) =>
  box(width, 72, 0, 20, `fill="${COLOR.night}" opacity=".9"`) + notchedLine(width, 72, 6, 10, COLOR.bronze);

/** Makes text on a picture readable. */
export const pill = (width: number, height: number, edge = "none") =>
  box(width, height, 1, height / 2 - 1, `${paint(COLOR.night, edge)} fill-opacity=".8"`);

/** Its tip is at the lower left. */
export const speechBubble = (width: number, height: number) => {
  const [right, foot] = [width - 2, height - 16];
  return `<path d="M18 2H${right - 16}Q${right} 2 ${right} 18V${foot - 16}Q${right} ${foot} ${right - 16} ${foot}H44L30 ${height - 2}L26 ${foot}H18Q2 ${foot} 2 ${foot - 16}V18Q2 2 18 2Z" ${paint(verticalGradient(COLOR.cream, COLOR.paperShade))} stroke-linejoin="round"/>`;
};
