/*
 * Paints the backdrop of the bag window as SVG text: a wall with a round window, and before it a
 * table with an open cloth. The helpers return fragments in the picture's own coordinates, and svg
 * joins them from back to front, so the order of its list decides what covers what. The window,
 * its glow and the shadow on the cloth share the centre X, which keeps them in line with the item
 * shown there.
 */
import { draw } from "../../art/figures/figureNotation";
import type { SvgPicture } from "../../art/SvgPicture";
import { glow, gradientShape, mountainRange } from "../../art/scenery/landscapePainting";
import { pine } from "../../art/scenery/props";
import { icon } from "../../art/skin/icons";
import { box, COLOR, disc, line, paint, place, svgDocument, verticalGradient } from "../../art/svg";

const [WIDTH, HEIGHT] = [616, 264];
/** Centre of the round window. The selected item is shown in front of it. */
const [X, Y] = [124, 106];

function moonWindow() {
  const view = [
    gradientShape(`M0 0H260V220H0Z`, { 0: "#7FB5B2", 70: "#FBE7BE" }),
    glow(X, Y, 90, 90, "#FFFBEA/90"),
    mountainRange(
      "52 110 150, 196 110 170",
      214,
      { color: "#5C9490", haze: "#F2E8CC", tree: pine("#2C5C58") },
      331,
    ),
  ];
  // The bronze disc has radius 96 and the view is clipped to 88, which leaves a frame 8 wide. The
  // outline comes last, because the view would cover its inner half.
  return (
    disc(X, Y, 96, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), COLOR.ink, 3)) +
    `<clipPath id="moon">${disc(X, Y, 88, "")}</clipPath><g clip-path="url(#moon)">${view.flat().join("")}</g>` +
    disc(X, Y, 88, paint("none"))
  );
}

/**
 * The table top starts at y = 186 and the wall ends at 190, so no gap shows between them.
 */
const table = () =>
  gradientShape(`M0 186H${WIDTH}V240H0Z`, { 0: "#B97C48", 100: "#8A5230" }) +
  gradientShape(`M0 240H${WIDTH}V${HEIGHT}H0Z`, { 0: COLOR.lacquer, 100: COLOR.lacquerDark }) +
  line(`M0 186H${WIDTH}M0 240H${WIDTH}`, COLOR.ink, 2);

/** An untied bundle. */
const cloth = () =>
  draw(`
    shape #4FB09C>#277A6D M52 192Q124 180 196 192L226 222Q196 226 176 238L128 258Q124 260 120 258L72 238Q52 226 22 222Z
    line #FFF3D9 3 M58 200L40 217Q60 222 76 231L124 250L172 231Q188 222 208 217L190 200`) +
  `<ellipse cx="${X}" cy="208" rx="62" ry="9" fill="${COLOR.ink}" opacity=".28"/>`;

/** The right side is free for a sheet of paper. */
export const counter: SvgPicture = {
  width: WIDTH,
  height: HEIGHT,
  scale: 2,
  svg() {
    const room = [
      gradientShape(`M0 0H${WIDTH}V190H0Z`, { 0: COLOR.lacquerLight, 100: "#45241F" }),
      moonWindow(),
      table(),
      cloth(),
      place(2, 150, icon("gourd", 56)),
      place(196, 168, icon("coins", 42)),
    ];
    const clip = `<clipPath id="room">${box(WIDTH, HEIGHT, 1, 12, "")}</clipPath>`;
    // Stays outside the clipped group, so that the clip can't cut into the border.
    const edge = box(WIDTH, HEIGHT, 1.5, 12, paint("none", COLOR.bronzeDark, 3));
    return svgDocument(WIDTH, HEIGHT, `${clip}<g clip-path="url(#room)">${room.join("")}</g>${edge}`);
  },
};
