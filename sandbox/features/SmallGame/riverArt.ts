/*
 * Draws the river puzzle: square tiles, the lantern boat and the night background. Tiles are made
 * of layers, with soil or a channel at the bottom and scenery on top. Channels exist dry and wet,
 * and both are stroked along the same courses, so one can take the other's place. `riverPictures`
 * and `riverFiles` are merged into the collections in pictures.ts.
 */
import { figureMarkup, unarmed } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { hero } from "../../art/figures/humans";
import { pet } from "../../art/figures/pets";
import { clipped } from "../../art/portraits";
import { picturesByKey, pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../art/scenery/landscapePainting";
import { house, maple, pine } from "../../art/scenery/props";
import { skyLantern } from "../../art/scenery/screenBackgrounds";
import { seededRandom } from "../../art/seededRandom";
import { icon } from "../../art/skin/icons";
import { box, COLOR, disc, line, mix, paint, place, scaled, verticalGradient } from "../../art/svg";

/**
 * The courses below are written for this size: they start and end at 80, the middle of an edge, so
 * that tiles still meet after quarter turns. Changing the size alone would break the joints.
 */
const TILE = 160;
/** The river pieces before they are turned. */
const COURSES = { line: "M0 80H160", bend: "M80 0Q80 80 160 80" };
type Course = keyof typeof COURSES;

/**
 * `more` goes into the tag as it is and must be complete attributes.
 */
const stroke = (d: string, color: string, width: number, more = "") =>
  `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" ${more}/>`;
/**
 * Cuts the drawing to a rounded square that leaves 4 px free on each side.
 */
const inTile = (body: string) =>
  clipped(`<rect x="4" y="4" width="${TILE - 8}" height="${TILE - 8}" rx="14"/>`, body);

/**
 * The same seed gives the same grass. Plain soil uses seeds 41 to 43 and meadows 1 to 3, so their
 * tufts lie differently.
 */
function soil(seed: number, tone = "#4E8E62") {
  const random = seededRandom(seed);
  const grass = times(9, () => {
    // The ranges keep the tufts inside the frame. A tuft is 11 wide and rises 9, so it ends at 149
    // at the latest and starts no higher than 13.
    const [x, y] = [20 + random() * 118, 22 + random() * 116];
    return `M${x.toFixed(0)} ${y.toFixed(0)}l3 -9l3 8l4 -7l1 9Z`;
  }).join("");
  const ground = verticalGradient(mix(tone, "#FFFFFF", 0.14), mix(tone, COLOR.night, 0.26));
  return (
    place(3, 3, box(TILE - 6, TILE - 6, 1.5, 16, paint(ground, "#12252C", 3))) +
    `<path d="${grass}" fill="#A8D88A" opacity=".6"/>`
  );
}

/**
 * Strokes one course again and again, from wide to narrow, so each layer leaves a border of the
 * one before: 76 and 68 make a rim of 4 px. The short dashes with round ends look like pebbles,
 * and their offsets keep them off the middle line.
 */
const bed = (d: string) =>
  [
    stroke(d, "#3A2A24", 76),
    stroke(d, "#8A6A4C", 68),
    stroke(d, "#B8946A", 56),
    stroke(d, "#D4B488", 26, 'opacity=".5"'),
    stroke(d, "#7E6044", 7, 'stroke-dasharray="2 34" stroke-linecap="round" transform="translate(8 -10)"'),
    stroke(d, "#EFE0C0", 6, 'stroke-dasharray="2 41" stroke-linecap="round" transform="translate(-10 8)"'),
  ].join("");
/**
 * Has the same outer width as the dry bed, 76, so a channel keeps its outline when it fills. The
 * long dashes are glints on the surface.
 */
const water = (d: string) =>
  [
    stroke(d, "#2E2A2E", 76),
    stroke(d, "#8FB0A0", 70),
    stroke(d, "#1F6FA8", 60),
    stroke(d, "#3FA4DC", 48),
    stroke(d, "#7FD4F4", 26, 'opacity=".7"'),
    stroke(d, "#FFFFFF", 4, 'stroke-dasharray="26 40" stroke-linecap="round" transform="translate(-6 8)"'),
    stroke(d, "#E8FBFF", 4, 'stroke-dasharray="16 52" stroke-linecap="round" transform="translate(8 -10)"'),
  ].join("");

/**
 * Drawn around (0, 0), so it can be scattered on the sea and set on the river bank at different
 * sizes.
 */
const lamp = draw(`glow #FFB84A/90 0 -8 44 36
  patch #F58AA8 M-18 0C-22 -12 -12 -16 -8 -10C-6 -18 6 -18 8 -10C12 -16 22 -12 18 0Q0 8 -18 0Z
  patch #FFF3C4 M0 -10C-5 -16 -2 -22 1 -27C4 -22 6 -16 0 -10Z`);

/**
 * A colder soil comes first, then the rock with its shaded side and snow, and finally a small pine
 * at its foot.
 */
const mountain = (seed: number) =>
  soil(seed, "#4A7A6A") +
  draw(`shape #6E9AA0 M14 136C20 96 36 64 50 58C60 54 70 66 76 86L90 50C98 26 114 24 122 44C134 72 144 108 148 136Q80 148 14 136Z
    patch #3E6670/70 M104 30C116 26 124 50 130 66C140 96 146 118 148 136L112 140C120 100 112 60 104 30ZM54 60C66 62 74 84 76 96C78 116 74 130 70 140L54 140C62 110 62 84 54 60Z
    patch #F4FAF8 M96 40C104 26 114 28 120 42L112 54L106 46L98 56ZM40 66C48 56 56 56 62 64L56 74L50 68L42 76Z`) +
  scaled(34, 138, 0.3, pine("#1F5A50"));

/**
 * Picked by `seed - 1`, so there must be one entry for each meadow key from 1 to 3.
 */
const MEADOWS = [
  () => scaled(80, 136, 0.62, maple("#E08AA8")),
  () =>
    scaled(80, 132, 0.78, house({ levels: 2, width: 62, taper: 14, wall: "#B4533A", roof: "#35505A" })) +
    glow(80, 100, 60, 44, "#FFD08A/60"),
  () => scaled(54, 134, 0.5, maple("#E8A24A")) + scaled(112, 140, 0.42, pine("#2A6A58")),
];

/**
 * The water runs from the middle to the lower edge, and the rock is painted over its upper end.
 * The dry and the wet version use this same drawing, so the spring flows in both.
 */
const spring = () =>
  water("M80 70V160") +
  draw(`shape #7E9AA0 M22 74C14 40 34 14 60 18C76 4 112 10 122 28C146 34 148 60 136 76L112 84L108 58L52 58L48 84Z
    patch #A8C4C4 M30 46C34 28 50 24 62 26C76 14 100 18 112 30C96 28 80 32 70 38C54 36 40 38 30 46Z
    patch #4E6E78 M52 58L108 58L112 84L48 84Z
    patch #8FDCF8 M56 56L104 56L112 100L48 100Z
    patch white/85 M62 58L70 58L66 98L58 98ZM82 58L88 58L92 98L84 98Z`) +
  `<ellipse cx="80" cy="102" rx="40" ry="12" fill="#E8FBFF" opacity=".85"/>`;

/** Reached by a channel from above. */
const sea = (mouth: string) =>
  inTile(
    `<path d="M0 0H160V160H0Z" fill="${verticalGradient("#2A7AA8", "#123E66")}"/>` +
      draw(
        "patch #D4B488 M0 0L160 0L160 30Q124 46 104 34L56 34Q40 44 0 30Z\npatch #4E8E62 M0 0L44 0L46 22Q20 34 0 22ZM160 0L116 0L114 22Q140 34 160 22Z",
      ) +
      line(
        "M14 76q14 -10 28 0t28 0t28 0t28 0M4 108q14 -10 28 0t28 0t28 0t28 0t28 0M18 138q14 -10 28 0t28 0t28 0t28 0",
        "#8FD4F0",
        4,
      ),
  ) +
  mouth +
  glow(80, 96, 78, 60, "#FFE08A/60") +
  scatter("48 100 0.9, 112 92 0.8, 84 132 1", lamp);

/**
 * Hull and flame reach from -62 to 62 across and from -80 to 22 down. Placed at (70, 88) in a
 * picture of 140 by 116, they keep 8 px free at the top and sides and 6 at the bottom.
 */
const boat = draw(`
  glow #FFC860 0 -30 70 70
  shape #E8508A M-44 -12C-54 -30 -44 -42 -30 -38C-30 -56 -14 -60 0 -50C14 -60 30 -56 30 -38C44 -42 54 -30 44 -12Z
  shape #FF9CBC M-34 -8C-40 -26 -26 -36 -16 -26C-14 -40 14 -40 16 -26C26 -36 40 -26 34 -8Z
  shape #FFF0C0 M-13 -14L-13 -42L13 -42L13 -14Z
  shape #FFB43A M0 -44C-12 -56 -4 -68 2 -80C8 -68 14 -54 0 -44Z
  shape #FFF3D9 M-62 -16L-34 -8L34 -8L62 -16L40 22L-40 22Z
  line #D9A860 3 M-34 -8L-22 20M34 -8L22 20
  shape #D5452D M-46 6L46 6L42 14L-42 14Z`);

/**
 * Combines two x with two y values into four pins, 16 px from the edges.
 */
const pins = () =>
  [16, TILE - 16]
    .flatMap((x) =>
      [16, TILE - 16].map((y) =>
        disc(x, y, 6.5, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronze), COLOR.ink, 2.5)),
      ),
    )
    .join("");

const tile = (drawing: () => string) => sharpPicture(TILE, TILE, drawing);
/**
 * `Object.keys` is typed as plain strings, so the cast is needed to look the courses up in
 * `COURSES`.
 */
const courses = Object.keys(COURSES) as Course[];

export const riverPictures: Record<string, SvgPicture> = {
  ...picturesByKey("soil", [1, 2, 3], (seed) => tile(() => soil(seed + 40))),
  ...picturesByKey("meadow", [1, 2, 3], (seed) => tile(() => soil(seed, "#5A9A5E") + MEADOWS[seed - 1]())),
  ...picturesByKey("mountain", [1, 2, 3], (seed) => tile(() => mountain(seed))),
  ...picturesByKey("dry", courses, (course) => tile(() => bed(COURSES[course]))),
  ...picturesByKey("wet", courses, (course) => tile(() => water(COURSES[course]))),
  dry_spring: tile(spring),
  wet_spring: tile(spring),
  dry_sea: tile(() => sea(bed("M80 0V38"))),
  wet_sea: tile(() => sea(water("M80 0V44"))),
  riverPins: tile(pins),
  lanternBoat: sharpPicture(140, 116, () => place(70, 88, boat)),
  iconClock: sharpPicture(44, 44, () => icon("time", 44)),
};

/**
 * The same values as in pictures.ts. That module imports this one, so importing them from there
 * would create a cycle.
 */
const WIDTH = 720;
const ABOVE = 400;
/**
 * A negative size mirrors the figure. Only the x scale takes the sign, so -0.66 becomes
 * scale(-0.66 0.66) and the figure stays upright.
 */
const folk = (x: number, y: number, size: number, body: string) =>
  `<g transform="translate(${x} ${y}) scale(${size} ${Math.abs(size)})">${body}</g>`;

/** Background of the puzzle, at night. */
const bank = () =>
  [
    glow(560, 130, 170, 150, "#A8D0D0/80"),
    disc(560, 130, 50, `fill="${verticalGradient("#FFF8DC", "#FBDDA8")}"`),
    ...mountainRange(
      "30 200 120, 200 170 80, 420 210 100, 690 200 130",
      232,
      { color: "#2E5A70", haze: "#3B6A7E", tree: pine("#173746") },
      310,
    ),
    scatter("300 120 0.34, 400 100 0.26, 460 160 0.2, 240 160 0.22, 640 186 0.24", skyLantern),
    gradientShape("M0 230H720V1280H0Z", { 0: "#3E6E80", 50: "#1E3E50", 100: "#142A3C" }),
    place(
      24,
      200,
      box(672, 830, 1.5, 26, paint(verticalGradient("#8A5238", "#4A2620"), COLOR.ink, 3)),
      box(672, 830, 6, 21, paint("none", verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), 3)),
      box(672, 830, 13, 16, `fill="#10222C"`),
    ),
    gradientShape("M0 1076Q200 1052 380 1068T720 1058V1280H0Z", { 0: "#3E7A6A", 100: "#1C4450" }),
    folk(92, 1250, 0.84, figureMarkup(unarmed(hero({ style: "flowing", robe: "#C04A62", sash: "#2E8F7C" })))),
    folk(632, 1252, -0.66, figureMarkup(unarmed(hero({ style: "buns", robe: "#7A52B0", sash: "#E0B04A" })))),
    folk(540, 1252, -0.66, figureMarkup(pet("fox"))),
    scaled(176, 1240, 1, lamp),
    scaled(470, 1254, 0.9, lamp),
  ].join("");

/**
 * The sky and stars use the picture's own coordinates, while the bank is shifted down by `ABOVE`.
 * The stars end at 600, and the river's surface starts at 400 + 230 = 630, so none of them lie on
 * the water.
 */
export const riverFiles: Record<string, SvgPicture> = {
  "Bg/smallgame1002.jpg": pictureWithScale(
    WIDTH,
    ABOVE + 1280,
    () =>
      gradientShape("M0 0H720V1680H0Z", { 0: "#0C1528", 24: "#122038", 34: "#26486A", 40: "#3E6E80" }) +
      stars(WIDTH, ABOVE + 200, 90) +
      place(0, ABOVE, bank()),
    1.5,
  ),
};
