/** For a window's panel. Characters may look over the upper edge, and paper is pinned below it. */
import { figureMarkup, unarmed } from "../figures/figure";
import { draw } from "../figures/figureNotation";
import { type Hero, hero } from "../figures/humans";
import { pictureWithScale, type SvgPicture } from "../SvgPicture";
import { box, COLOR, disc, flipped, line, notchedLine, paint, place, scaled, verticalGradient } from "../svg";
import { glow, gradientShape, times } from "./landscapePainting";

const WIDTH = 664;
/** Long lists fade into it. */
export const BOARD_FOOT_COLOR = "#6A3E28";
/** The wooden strip at the top: y of its upper and its lower edge. */
export const [EDGE, FOOT] = [232, 264];

type Holder = Hero & { robe: string; x?: number };

const hand = draw(`
  shape skin M-19 -6C-20 -18 20 -18 19 -6L17 12C15 20 7 20 6 14C4 21 -5 21 -6 14C-8 20 -16 19 -17 12Z
  line #C98A62 2.5 M-6 2L-6 12M6 2L6 12`);

/** From the holder's shoulder down to the edge. */
const sleeve = (color: string) =>
  draw(`
    shape ${color} M26 -58C60 -64 100 -42 126 -6L84 8C72 -12 56 -22 38 -20C24 -26 16 -46 26 -58Z
    line cream 6 M122 -10L86 2`);

const edge = () =>
  draw(`
    shape #B07A44 M-8 ${EDGE}L672 ${EDGE}L672 ${FOOT - 2}L-8 ${FOOT - 2}Z
    line #E8B878 3 M0 ${EDGE + 6}L664 ${EDGE + 6}`);

const both = (part: string) => part + flipped(part);

/** A person who leans over an edge at (x, y). Draw `body` before the edge, and `hands` after it. */
export const leaning = ({ x = WIDTH / 2, ...look }: Holder, y = EDGE) => ({
  body: scaled(x, y + 84, 1.16, figureMarkup(unarmed(hero(look)))) + place(x, y, both(sleeve(look.robe))),
  hands: place(x, y + 4, both(place(106, 0, hand))),
});

/** The board's upper edge, and the view above it. */
export const boardHead = (view: () => (string | string[])[], holders: Holder[], front = ""): SvgPicture => {
  const seen = (body: string) => `<clipPath id="above"><path d="M0 0H${WIDTH}V${FOOT - 4}H0Z"/></clipPath>
    <g clip-path="url(#above)">${body}</g>`;
  return pictureWithScale(
    WIDTH,
    FOOT,
    () =>
      [
        seen(view().flat().join("")),
        ...holders.map((holder) => seen(leaning(holder).body)),
        edge(),
        ...holders.map((holder) => leaning(holder).hands),
        front,
      ].join(""),
    1.5,
  );
};

/** Without papers. */
export const board = (): SvgPicture =>
  pictureWithScale(
    WIDTH,
    760,
    () =>
      [
        gradientShape(`M0 0H${WIDTH}V760H0Z`, { 0: "#9A6238", 30: "#8A5632", 100: BOARD_FOOT_COLOR }),
        line(times(5, (i) => `M${((i + 1) * WIDTH) / 6} 0V760`).join(""), "#3E201466", 3),
        line(times(5, (i) => `M${((i + 1) * WIDTH) / 6 + 3} 0V760`).join(""), "#D8985A44", 2),
        glow(WIDTH / 2, 0, 380, 200, "#FFC878/40"),
        gradientShape(`M0 0H${WIDTH}V16H0Z`, { 0: "#2A1410/60", 100: "#2A1410/0" }),
        place(10, 6, notchedLine(WIDTH - 20, 744, 0, 12, "#E8B87866")),
      ].join(""),
    1,
  );

export const slip = (width: number, height: number) =>
  `<path d="M3 10H${width - 1}V${height}H3Z" fill="${COLOR.ink}" fill-opacity=".34"/>` +
  `<path d="M1.5 1.5H${width - 3}V${height - 6}H1.5Z" ${paint(verticalGradient(COLOR.paper, "#F0DFBC"), "#7E5A38", 2)} stroke-linejoin="round"/>`;

export const pin = () =>
  disc(14, 14, 9.5, `fill="${COLOR.ink}" fill-opacity=".3"`) +
  disc(12, 11, 9.5, paint(verticalGradient(COLOR.cinnabarLight, "#B8321E"), COLOR.ink, 2.5)) +
  disc(9, 8, 2.6, 'fill="#FFE0C8"');

/** A row of a list that looks like a path. */
export const step = (width: number, height: number, isLit: boolean) => {
  const [top, face, rim] = isLit ? ["#FFFBEA", "#FFE7B4", "#E0962E"] : ["#E4DCE2", "#BEB0BE", "#7A6A80"];
  return (
    `<path d="M8 ${height - 14}H${width - 8}L${width - 20} ${height - 1}H20Z" fill="${isLit ? "#9A6230" : "#4E3E58"}" stroke="${COLOR.ink}" stroke-width="2.5" stroke-linejoin="round"/>` +
    place(0, 0, box(width, height - 8, 1.5, 12, paint(verticalGradient(top, face), COLOR.ink, 3))) +
    place(0, 0, box(width, height - 8, 5, 9, paint("none", rim, 2)))
  );
};

export const stepLamp = (isLit: boolean) =>
  place(
    32,
    66,
    draw(`
      ${isLit ? "glow #FFC040/100 0 -28 32 36" : ""}
      shape #8C8492 M-16 -8L16 -8L20 0L-20 0Z
      shape #A8A0AC M-7 -16L7 -16L9 -8L-9 -8Z
      shape ${isLit ? "#FFD75A" : "#4A4252"} M-14 -38L14 -38L12 -16L-12 -16Z
      ${isLit ? "patch #FFFBE0 M0 -35C7 -28 7 -19 0 -18C-7 -19 -7 -28 0 -35Z" : ""}
      shape #8C8492 M-24 -36Q-10 -42 -6 -54L6 -54Q10 -42 24 -36Z
      oval #A8A0AC 0 -56 4`),
  );

/** The player's rewards are shown on it. */
export const cushion = draw(`
  shape #8A5230 M30 66L390 66L380 90L40 90Z
  line #E8B878 3 M40 73L380 73
  shape #C8402E M26 30C60 16 360 16 394 30C412 40 412 62 394 70C350 78 70 78 26 70C8 62 8 40 26 30Z
  patch #F2805A/70 M44 34C90 24 330 24 376 34C330 40 90 40 44 34Z
  line bronze 4 M24 52C90 62 330 62 396 52
  oval bronze 16 50 9
  oval bronze 404 50 9
  line bronze 5 M16 60L12 80M404 60L408 80`);
