/** A dark hall with a view of the mountains at night. */
import { draw } from "../figures/figureNotation";
import { pictureWithScale } from "../SvgPicture";
import { line, mirrored, place, scaled } from "../svg";
import { lamp } from "./buildingParts";
import { glow, gradientShape, mountainRange, stars, times } from "./landscapePainting";
import { pine } from "./props";

/** Of the wall between mountains and floor. */
const LACQUER = "#1D1216";
const WIDTH = 720;

const HEIGHT = { view: 620, wall: 360, floor: 480 };
/** y of the upper beam. */
const BEAM = 196;

const scene = (height: number, parts: () => (string | string[])[]) =>
  pictureWithScale(WIDTH, height, () => parts().flat().join(""), 1);

/** The upper part. The first 200 px are above the screen's upper edge, or behind a notch. */
export const hallView = scene(HEIGHT.view, () => {
  const rail = HEIGHT.view - 70;
  const fret =
    draw(`line #7E4F30 4 M14 ${BEAM}L14 ${BEAM + 66}L34 ${BEAM + 66}L34 ${BEAM + 44}L62 ${BEAM + 44}L62 ${BEAM + 24}
    L150 ${BEAM + 24}L150 ${BEAM}M34 ${BEAM}L34 ${BEAM + 44}M62 ${BEAM}L62 ${BEAM + 24}M106 ${BEAM}L106 ${BEAM + 24}M14 ${BEAM + 24}L62 ${BEAM + 24}`);
  return [
    gradientShape(`M0 0H${WIDTH}V${HEIGHT.view}H0Z`, { 25: "#152634", 60: "#2C4A56", 85: "#54706C" }),
    place(0, BEAM, stars(WIDTH, 150, 34)),
    glow(500, 330, 190, 190, "#8FC0BC/45"),
    '<circle cx="500" cy="330" r="40" fill="#C9CFB4" fill-opacity=".75"/>',
    mountainRange(
      "70 200 300, 300 190 210, 660 170 200",
      rail + 30,
      { color: "#2F4E5A", haze: "#54706C" },
      310,
    ),
    mountainRange(
      "10 190 230, 190 180 190, 420 170 120, 700 220 170",
      rail + 40,
      { color: "#203A46", haze: "#3C5A5C", tree: pine("#152A34") },
      331,
    ),
    gradientShape(`M0 ${rail}H${WIDTH}V${HEIGHT.view}H0Z`, { 0: "#33201F", 100: LACQUER }),
    line(`M0 ${rail}H${WIDTH}`, "#6B432C", 4),
    gradientShape(`M0 0H${WIDTH}V${BEAM}H0Z`, { 60: "#20141A", 100: "#3A2222" }),
    line(`M0 ${BEAM - 14}H${WIDTH}M0 ${BEAM}H${WIDTH}`, "#7E4F30", 3),
    mirrored(WIDTH, fret),
    // The lamp hangs so low that on a small screen the game's window hides all of it, and not only its lower half.
    line(`M62 ${BEAM + 44}V${BEAM + 100}`, "#7E4F30", 2.5),
    `<g opacity=".8">${scaled(62, BEAM + 98, 1.1, lamp())}</g>`,
  ];
});

/**
 * The middle part, as high as the screen has space for. It is visible behind game windows that don't fill the screen.
 */
export const hallWall = scene(HEIGHT.wall, () => {
  const [doors, width, foot] = [5, 140, HEIGHT.wall - 6];
  const door = (i: number) => {
    const [from, to] = [10 + i * width + 5, 10 + (i + 1) * width - 5];
    const bars = [1, 2, 3].map((bar) => `M${from + (bar * (to - from)) / 4} 6V${foot}`).join("");
    const rails = [0.2, 0.4, 0.6, 0.8].map((share) => `M${from} ${share * HEIGHT.wall}H${to}`).join("");
    return [
      gradientShape(`M${from} 6H${to}V${foot}H${from}Z`, { 0: "#33282A", 45: "#4A3830", 100: "#33241F" }),
      line(bars + rails, "#26181A", 2.5),
      line(`M${from} 6H${to}V${foot}H${from}Z`, "#5A3A2A", 4),
    ];
  };
  return [
    gradientShape(`M0 0H${WIDTH}V${HEIGHT.wall}H0Z`, { 0: LACQUER, 100: LACQUER }),
    times(doors, door).flat(),
    glow(360, 200, 380, 170, "#FFC060/16"),
  ];
});

/** About 155 high, on a stool. */
export const bonsai = () =>
  draw(`
    patch #0E090C/50 M-62 2L62 2L46 12L-46 12Z
    shape #5A3A2A>#33201C M-50 -34L50 -34L44 -24L38 0L28 0L30 -22L-30 -22L-28 0L-38 0L-44 -24Z
    shape #4A7A78>#22444C M-40 -56L40 -56L30 -34L-30 -34Z`) + scaled(0, -56, 0.5, pine("#2E5A4C"));

/** About 155 high. */
export const standingLamp = draw(`
  patch #0E090C/50 M-40 2L40 2L30 12L-30 12Z
  glow #FFC865/70 0 -112 110 110
  shape #5A3A2A>#33201C M-26 0L-14 -10L-4 -14L-4 -84L4 -84L4 -14L14 -10L26 0Z
  shape #FFE7A0>#E8923E M-20 -136L20 -136L24 -88L-24 -88Z
  line #7A3A22 2 M-7 -136L-8 -88M7 -136L8 -88M-22 -112L22 -112
  shape #7E4F30>#4A2C20 M-30 -136L-12 -152L12 -152L30 -136ZM-26 -88L26 -88L22 -80L-22 -80Z`);

/** The lower part. The last 200 px are below the screen's edge, and only visible on tall phones. */
export const hallFloor = scene(HEIGHT.floor, () => {
  const boards = times(13, (i) => `M${360 + (i - 6) * 62} 60L${360 + (i - 6) * 118} ${HEIGHT.floor}`);
  return [
    gradientShape(`M0 0H${WIDTH}V60H0Z`, { 0: LACQUER, 100: "#2A1A1C" }),
    gradientShape(`M0 60H${WIDTH}V${HEIGHT.floor}H0Z`, { 0: "#4A2E26", 60: "#2E1C1C", 100: "#1A1116" }),
    line(boards.join(""), "#1D1216", 3),
    line(`M0 60H${WIDTH}`, "#7E4F30", 3),
    glow(360, 170, 420, 120, "#FFB650/20"),
    `<g opacity=".8">${scaled(92, 186, 0.82, bonsai())}${scaled(632, 186, 0.82, standingLamp)}</g>`,
  ];
});
