/*
 * Draws the two pictures for the window of feature previews: a landscape for its top and a piece
 * of road that is repeated downwards. The drawing functions are passed on uncalled, together with
 * the size of the picture.
 */
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { gradientShape, mountainRange, scatter } from "../../art/scenery/landscapePainting";
import { crane, house, pine, stone } from "../../art/scenery/props";
import { disc, line, scaled } from "../../art/svg";

const [WIDTH, HEIGHT] = [616, 196];

/** Colour of the window's paper just below the picture at the top, which fades into it. */
const PAPER = "#F8EDD7";
const [SAND, EDGE] = ["#F1DBA8", "#C9AB7B"];

/**
 * Later shapes cover earlier ones, so this goes from the sky over the mountains to the road and
 * the nearest pines. The clip path rounds the upper corners by 12 and leaves the lower ones
 * square, where the picture passes into the paper.
 */
const land = () =>
  [
    `<clipPath id="land"><path d="M12 0H${WIDTH - 12}Q${WIDTH} 0 ${WIDTH} 12V${HEIGHT}H0V12Q0 0 12 0Z"/></clipPath><g clip-path="url(#land)">`,
    gradientShape(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { 0: "#5FA0A6", 70: "#FBE7BE", 100: PAPER }),
    disc(566, 48, 36, 'fill="#FFFBEA"'),
    ...mountainRange(
      "40 150 130, 190 120 90, 330 130 100, 600 150 160",
      180,
      { color: "#9CC3BC", haze: "#F2E8CC" },
      3,
    ),
    ...mountainRange("560 170 112", 176, { color: "#5C9490", haze: "#F2E8CC", tree: pine("#2F6A54") }, 21),
    scaled(566, 74, 0.26, house({ levels: 3, width: 64, taper: 10 })),
    scatter("160 40 0.42, 196 26 0.3", crane),
    gradientShape("M0 158Q150 132 330 150T616 140V196H0Z", { 0: "#A8C47C", 100: "#A8C47C/0" }),
    `<path d="M548 138C500 146 560 154 470 160C360 166 240 158 180 170C130 178 108 184 108 198H72C72 178 104 166 168 158C240 150 350 156 440 152C500 149 500 144 540 138Z" fill="${SAND}" stroke="${EDGE}" stroke-width="2"/>`,
    scatter("250 152 0.24, 24 168 0.4, 390 148 0.22", pine("#2F6A54")),
    "</g>",
  ].join("");

/** Of the road along which the previews stand. Connects to the next ones above and below. */
const bend = () => {
  // Starts 20 above the tile and ends 20 below its height of 128. Both halves mirror each other
  // around y = 64, so the road crosses the upper and lower edge at the same x and the tiles join.
  const path = "M90 -20C90 30 54 30 54 64C54 98 90 98 90 148";
  return [
    scaled(148, 104, 0.34, pine("#7FA07C")),
    scaled(124, 118, 0.44, stone),
    line(path, EDGE, 38),
    line(path, SAND, 33),
    line("M80 14L90 18M70 104L80 98M84 116L94 118", EDGE, 3),
  ].join("");
};

export const pictures: Record<string, SvgPicture> = {
  previewLand: pictureWithScale(WIDTH, HEIGHT, land, 1.5),
  previewRoad: sharpPicture(180, 128, bend),
};
