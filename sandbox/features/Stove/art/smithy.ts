/** For the window of the furnace's upgrade. The lower part is always visible, the wall as far as there is room. */

import { bystander } from "../../../art/figures/bystander";
import { draw } from "../../../art/figures/figureNotation";
import { flat, postAt, solid, stroke } from "../../../art/scenery/buildingParts";
import { glow, gradientShape, mountainRange, times } from "../../../art/scenery/landscapePainting";
import { box, COLOR, disc, paint, place, verticalGradient } from "../../../art/svg";

/**
 * The width is 7 times 88 and 8 times 77, the steps of the studs, floor lines and wall boards
 * below. With another width these would no longer end at the right edge. `pictures.ts` also
 * repeats 616 as a plain number for the beam and the rack.
 */
export const [WIDTH, HEIGHT] = [616, 620];
const MIDDLE = WIDTH / 2;
/**
 * The edge between wall and floorboards, at 574. Most parts of the hall are placed relative to it,
 * and `pictures.ts` uses it to line the hall up with a table.
 */
export const FLOOR = HEIGHT - 46;

/**
 * Drawn around the spot where it stands: y 0 is the floor and negative values go up. The shadow
 * comes first and the glow of the hot metal last, because later lines cover earlier ones.
 */
const anvil = draw(`
  dot ink/35 0 2 48 8
  shape #6A4230 M-26 0L-22 -22L22 -22L26 0Z
  shape #5E6A78 M-14 -22L-10 -34L-44 -40C-50 -46 -50 -52 -42 -52L34 -52L34 -40L10 -34L14 -22Z
  line #B8C6D0 3 M-38 -48L30 -48
  shape #FFD23E M-34 -52L26 -58L38 -56L26 -52Z
  glow #FFB04A/80 -2 -58 46 22`);

/**
 * Stands on y 0 like the anvil, so both can be placed at the same height.
 */
const bellows = draw(`
  dot ink/35 0 2 46 8
  shape wood M-34 0L-28 -14L28 -14L34 0Z
  shape #A8553A M-40 -14C-44 -40 -30 -50 -8 -48L38 -34L38 -26L-8 -16Z
  line #6A2C24 3 M-30 -18L-28 -44M-16 -17L-15 -47M-2 -18L-2 -46M12 -22L12 -42
  shape #E0A868 M-42 -50C-30 -60 -10 -56 2 -50L44 -36L38 -32L-8 -46Z
  rod #8A5230 5 M-44 -54L-60 -62`);

/**
 * Hangs down from its bar near y 0, so its tools have positive y and `place` gets the height of
 * the bar. The tongs are drawn twice along the same path, 9 wide in ink and then 4 wide in grey,
 * which leaves an outline of 2.5 on each side.
 */
const tools = draw(`
  rod #C08A54 5 M-46 -4L46 -4
  rod #8A5A34 4 M-30 0L-30 34
  shape #8FA0AC M-45 34L-15 34L-15 50L-45 50Z
  line ink 9 M-6 0L0 26L-8 56M6 0L0 26L8 56
  line #8FA0AC 4 M-6 0L0 26L-8 56M6 0L0 26L8 56
  shape #C9D6DF M25 4L35 4L35 46L30 58L25 46Z
  rod #C9862E 4 M20 4L40 4`);

/**
 * The order of the parts is their depth, from the wall to the two bystanders. The group opened
 * together with the clip path holds the view from the window, and the lone closing tag has to
 * follow the mountains: without it, everything after them would be cut to the window's circle as
 * well. The view starts at `FLOOR - 340`, a little above the circle's top at `FLOOR - 332`. Floor
 * lines fan out by 1.12 from the middle, so the one starting at x 0 ends near -37.
 */
export const smithyHall = () =>
  [
    gradientShape(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { 0: "#3E2626", 60: "#6A3A2C", 100: "#3A1E1E" }),
    stroke(times(7, (i) => `M${(i + 1) * 77} 0V${FLOOR}`).join(""), "#33181A", 3, 0.5),
    disc(MIDDLE, FLOOR - 150, 196, paint(verticalGradient("#E0A868", "#84501F"), COLOR.ink, 3)),
    `<clipPath id="window">${disc(MIDDLE, FLOOR - 150, 182, "")}</clipPath><g clip-path="url(#window)">`,
    gradientShape(`M0 ${FLOOR - 340}H${WIDTH}V${FLOOR}H0Z`, {
      0: "#16283C",
      40: "#2F5E78",
      76: "#F0A878",
      100: "#FFD9A0",
    }),
    disc(MIDDLE + 118, FLOOR - 206, 24, 'fill="#FFF3C8"'),
    place(
      MIDDLE - 200,
      0,
      mountainRange(
        "60 150 150, 200 130 100, 340 160 170",
        FLOOR,
        { color: "#4A7088", haze: "#E8A880" },
        12,
      ).join(""),
    ),
    "</g>",
    disc(MIDDLE, FLOOR - 150, 182, paint("none", COLOR.ink, 3)),
    glow(MIDDLE, FLOOR - 90, 260, 220, "#FF9A4A/55"),
    [14, WIDTH - 14].map((x) => postAt(x, FLOOR + 4, FLOOR, 22)).join(""),
    place(78, FLOOR - 262, tools),
    place(WIDTH - 78, FLOOR - 262, tools),
    solid(`M-6 ${FLOOR}H${WIDTH + 6}V${HEIGHT + 6}H-6Z`, "#A8683C", "#5E3324"),
    stroke(
      times(8, (i) => `M${i * 88} ${FLOOR + 4}L${MIDDLE + (i * 88 - MIDDLE) * 1.12} ${HEIGHT}`).join(""),
      "#4A2A20",
      2.4,
      0.6,
    ),
    glow(MIDDLE, FLOOR + 10, 220, 40, "#FFB04A/70"),
    place(124, FLOOR + 20, anvil),
    place(WIDTH - 118, FLOOR + 20, bellows),
    bystander({ style: "shaven", robe: "#8A4A30", sash: "#E0A83A" }, 62, FLOOR + 24, 0.56, true),
    bystander({ style: "buns", robe: "#2E8F7C", sash: "#D5452D" }, WIDTH - 50, FLOOR + 24, 0.5),
  ].join("");

/**
 * The shadow covers y 26 to 36, right below the wood, so a picture of it needs at least that
 * height. The studs are centred at 0, 88 and so on up to 616, which cuts the first and the last in
 * half at the picture's edges.
 */
export const beam = () =>
  [
    flat(`M0 26H${WIDTH}V36H0Z`, "#1A0C0E", 0.35),
    solid(`M-6 -6H${WIDTH + 6}V26H-6Z`, "#B8463A", "#6E2420"),
    times(8, (i) => solid(`M${i * 88 - 12} -6h24v32h-24Z`, "#F0C05A", "#9A5E22", 2.4)).join(""),
  ].join("");

/** For weapons. Their labels lie on its shelf. */
export const rack = (width: number, height: number) =>
  [
    `<clipPath id="rack">${box(width, height, 1, 12, "")}</clipPath><g clip-path="url(#rack)">`,
    gradientShape(`M0 0H${width}V${height}H0Z`, { 0: "#2A1618", 60: "#5A3226" }),
    stroke(times(7, (i) => `M${(i + 1) * 77} 0V70`).join(""), "#1E0E10", 3, 0.5),
    flat(`M0 70H${width}V78H0Z`, "#1A0C0E", 0.35),
    solid(`M-6 66H${width + 6}V${height + 6}H-6Z`, "#A8683C", "#5E3324"),
    stroke(`M0 69H${width}`, COLOR.bronze, 2),
    "</g>",
    box(width, height, 1, 12, paint("none", COLOR.bronzeDark, 3)),
  ].join("");

/** Rounds the picture's corners, whatever its height is. */
export const edge = (width: number, height: number) =>
  `<path fill-rule="evenodd" d="M0 0H${width}V${height}H0ZM13 1A12 12 0 0 0 1 13V${height - 13}A12 12 0 0 0 13 ${height - 1}H${width - 13}A12 12 0 0 0 ${width - 1} ${height - 13}V13A12 12 0 0 0 ${width - 13} 1Z" fill="#FAF0DB"/>
  <rect x="1.5" y="1.5" width="${width - 3}" height="${height - 3}" rx="12" ${paint("none", COLOR.bronzeDark, 3)}/>`;
