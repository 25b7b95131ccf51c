/** Avatar frames only cover the edge of the avatar, which has a radius of 36. */
import { draw } from "../../art/figures/figureNotation";
import { COLOR, disc, mirrored, paint, place, turned, verticalGradient } from "../../art/svg";

export const FRAME_SIZE = 104;
const MIDDLE = FRAME_SIZE / 2;
/**
 * The ink ring is 11 wide and so reaches from 34 to 45, the coloured one is 7 wide and reaches
 * from 36 to 43. This leaves an ink outline of 2 on either side, the inner one over the edge of
 * the avatar.
 */
const RADIUS = 39.5;

const band = (top: string, bottom: string) =>
  disc(MIDDLE, MIDDLE, RADIUS, paint("none", COLOR.ink, 11)) +
  disc(MIDDLE, MIDDLE, RADIUS, paint("none", verticalGradient(top, bottom), 7));

/** `degrees`: from the top. */
const along = (degrees: number[], size: number, drawing: string) =>
  degrees
    .map((turn) =>
      place(
        MIDDLE,
        MIDDLE,
        `<g transform="rotate(${turn}) translate(0 ${-RADIUS}) scale(${size})">${drawing}</g>`,
      ),
    )
    .join("");

/**
 * Takes the parts for one half of the ring. Whatever sits at 0 or 180 degrees is on the axis and
 * is added outside this call, or it would be drawn twice.
 */
const bothSides = (part: string) => mirrored(FRAME_SIZE, part);
/**
 * `to` is included if a step lands on it. The default of 359 keeps a full turn from repeating its
 * start: a step of 72 gives 0, 72, 144, 216 and 288.
 */
const every = (step: number, from = 0, to = 359) =>
  Array.from({ length: Math.floor((to - from) / step) + 1 }, (_, i) => from + i * step);

/**
 * In these drawings the origin is the point that `along` puts on the middle of the band, and
 * negative y points outwards.
 */
const joint = draw("rod #CFE6A0 3 M0 -8L0 8");
const leaves = draw(`
  shape #4E9A48 M0 0Q-14 -20 -40 -16Q-22 2 0 0Z
  shape #7CC05A M0 0Q-20 -2 -38 14Q-12 18 0 0Z
  shape #7CC05A M0 0Q4 -18 26 -22Q22 -2 0 0Z`);
const cloud = draw(`
  shape snow M-24 10C-38 8 -34 -10 -20 -8C-18 -26 8 -28 10 -12C22 -20 32 -6 26 2L42 6Q20 16 -24 10Z
  line #6FA3C8 3 M-10 0C-12 -12 4 -14 2 -4`);
const petal = draw("shape #FFB3CC M0 0C-16 -8 -12 -24 0 -21C12 -24 16 -8 0 0Z");
/**
 * The petals grow from the origin, so the dot comes last to cover the point where they meet.
 */
const blossom =
  every(72)
    .map((turn) => turned(0, 0, turn, petal))
    .join("") + draw("dot #FFE19A 0 0 6");
const sprig = draw("shape #7CC05A M-16 0Q0 -16 18 -4Q4 10 -16 0Z");
const flame = draw(`
  shape #F0622E M-14 8C-22 -4 -10 -10 -12 -20C-6 -18 -4 -14 -2 -12C0 -18 4 -22 6 -25C8 -14 22 -6 14 8Q0 14 -14 8Z
  patch #FFE19A M-6 6C-10 -2 0 -4 2 -12C6 -4 10 0 6 6Q0 9 -6 6Z`);
const shard = draw(`
  shape #A6EEF2 M0 10L-10 -4L0 -24L10 -4Z
  patch white/70 M0 5L-6 -4L0 -17Z`);
const scale = draw("shape #F3C64A M-12 -10Q14 -14 16 0Q14 14 -12 10Q-4 0 -12 -10Z");
const horn = draw("shape horn M-8 8C-10 -8 -2 -20 16 -26C10 -18 8 -14 8 -10L20 -12C14 -4 10 0 8 8Z");
const jewel = (color: string) => draw(`oval bronze 0 0 18\noval ${color} 0 0 11\ndot white/80 -4 -4 3.5`);
const paperLantern = draw(`
  line #D5452D 4 M0 14L0 24
  shape #F0622E M-12 -14C-24 -10 -24 10 -12 14L12 14C24 10 24 -10 12 -14Z
  patch #FFE9AE M-6 -10C-11 -4 -11 4 -6 10L6 10C11 4 11 -4 6 -10Z
  shape bronze M-11 -20L11 -20L11 -13L-11 -13Z`);

/**
 * The keys are the `picture` names of the head frames in `cardDecorations`; a frame added there
 * needs a drawing here.
 */
export const HEAD_FRAMES: Record<string, () => string> = {
  bamboo: () =>
    band("#A5D070", "#3F7E3C") + along(every(45, 20), 0.5, joint) + along([-42, 138], 0.55, leaves),
  clouds: () => band("#9CCBF0", "#2F68B0") + bothSides(along([-135], 0.46, cloud)) + along([0], 0.44, cloud),
  blossoms: () =>
    band("#C98A6A", "#6E3A2A") +
    along([-78, -8, 100, 172], 0.5, sprig) +
    along([-58, -22, 118, 156], 0.34, blossom) +
    along([-40, 137], 0.48, blossom),
  flames: () =>
    band("#FFC86A", "#B8321E") +
    bothSides(along([50, 78, 106, 134, 162], 0.46, flame)) +
    along([0], 0.5, flame),
  frost: () =>
    band("#FFFFFF", "#5AA8CC") +
    bothSides(along([22, 68, 112, 158], 0.36, shard) + along([45, 135], 0.6, shard)) +
    along([0, 180], 0.48, shard),
  // `reverse` draws the lowest scale, at 166 degrees, first, so that each one overlaps its
  // neighbour below: they are about 12 long but only 9 apart. Horns and jewels follow, to lie on
  // top.
  scales: () =>
    band("#FFE19A", "#84501F") +
    bothSides(along(every(13, 10, 170).reverse(), 0.42, scale) + along([28], 0.58, horn)) +
    along([0], 0.56, jewel("#D5452D")) +
    along([180], 0.4, jewel("#2E8F7C")),
  lanterns: () =>
    band("#FFE19A", "#D5452D") +
    bothSides(along([45, 90, 135], 0.34, paperLantern)) +
    along([0], 0.44, paperLantern) +
    along([180], 0.34, jewel("#F0622E")),
};
