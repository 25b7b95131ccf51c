/** Each is up to 224 wide, with the middle of its ground at (0, 0). */

import { bystander } from "../../../art/figures/bystander";
import { figureMarkup } from "../../../art/figures/figure";
import { draw } from "../../../art/figures/figureNotation";
import { goldenCarp } from "../../../art/figures/goldenCarp";
import { meditator } from "../../../art/figures/meditator";
import { mount } from "../../../art/figures/mounts";
import { banner } from "../../../art/figures/warBanner";
import {
  brackets,
  ellipse,
  flat,
  groundShadow,
  lamp,
  lattice,
  platform,
  postAt,
  roof,
  solid,
  steps,
  stroke,
} from "../../../art/scenery/buildingParts";
import { bed, crop, hut, wheel, wheelStand } from "../../../art/scenery/garden";
import { glow } from "../../../art/scenery/landscapePainting";
import { pagoda } from "../../../art/scenery/pagoda";
import { COLOR, disc, paint, place, scaled, verticalGradient } from "../../../art/svg";

/**
 * Parts are painted in list order, so later ones cover earlier ones, and heights are negative
 * because y grows downwards in SVG. The pagoda and the door share their foot at y -18. The tip
 * starts at a fixed -266 and the pearl ends at -293 - 7 = -300, so other arguments for the pagoda
 * mean moving both by hand.
 */
export const tower = () =>
  [
    groundShadow(104, 17, 0.3, 0, 2),
    platform(82, 16, 10),
    place(0, -18, pagoda(5, 58, 8.5)),
    // Door
    solid("M-15 -18V-42Q0 -52 15 -42V-18Z", "#FFF3C0", "#F8B24E", 2.6),
    glow(0, -24, 34, 26, "#FFFBE0/90"),
    place(0, -17, steps(17, 3, 6, 3)),
    // Tip and pearl
    solid("M-9 -266L-4 -276L-3 -290H3L4 -276L9 -266Z", "#FFE19A", "#B8762E", 2.4),
    disc(0, -293, 7, paint(verticalGradient("#FFFBE0", "#F8B24E"), COLOR.ink, 2.4)),
  ].join("");

/**
 * Built from back to front: wall, glow and halo, then the seated figure, then the posts, which
 * cover the wall's side edges at -66 and 66. The upper storey comes after the lower roof so that
 * it seems to rise out of it, and its own roof at -182 hides its top edge at -180. The basin has
 * its own origin at (66, 8), so it moves as a whole. Its flower grows from just inside the water's
 * ellipse, with the widest petals painted first and the narrow middle one last.
 */
export const pavilion = () =>
  [
    groundShadow(106, 18, 0.3, 0, 2),
    platform(88, 14, 12),
    solid("M-66 -112H66V-24H-66Z", "#1F5660", "#8FD0BC", 2.6),
    glow(0, -64, 62, 56, "#FFFBE0/95"),
    disc(0, -72, 32, paint("none", "#FFE9A8", 2.5)),
    ellipse(0, -27, 35, 8, paint(verticalGradient("#F0B0C8", "#B85A8A"), COLOR.ink, 2.4)),
    scaled(0, -29, 0.45, meditator()),
    [-68, 68].map((x) => postAt(x, -25, 92, 12, "#3F8A7A")).join(""),
    brackets(76, -124, 12, "#C2432E"),
    place(0, -124, roof({ eaves: 106, ridge: 46, height: 34, lift: 20, color: "#2F7A74", tiles: 7 })),
    solid("M-36 -180H36V-154H-36Z", "#E6D3AD", "#B89A6A", 2.6),
    [-22, 0, 22].map((x) => lattice(x - 8, -177, 16, 16, 2, 2)).join(""),
    place(0, -182, roof({ eaves: 64, ridge: 18, height: 30, lift: 16, color: "#2F7A74", tiles: 5 })),
    disc(0, -222, 6, paint(verticalGradient("#FFE19A", "#C98A3A"), COLOR.ink, 2.4)),
    [-84, 84].map((x) => place(x, -131, lamp(0.5))).join(""),
    place(0, -13, steps(24, 2, 7, 3)),
    place(
      66,
      8,
      groundShadow(30, 7),
      solid("M-26 -20H26Q24 0 12 2H-12Q-24 0 -26 -20Z", "#C9CBBB", "#7F8F8C", 2.6),
      ellipse(0, -20, 27, 6.5, paint("#6FC0C8", COLOR.ink, 2.4)),
      draw(`
        shape #B98AE8-10 M0 -18C-24 -16 -32 -30 -29 -38C-16 -38 -6 -30 0 -18C6 -30 16 -38 29 -38C32 -30 24 -16 0 -18Z
        shape #C79BFF M0 -18C-16 -24 -20 -42 -13 -50C-4 -44 0 -32 0 -18C0 -32 4 -44 13 -50C20 -42 16 -24 0 -18Z
        shape #E6CCFF M0 -18C-11 -30 -9 -46 0 -56C9 -46 11 -30 0 -18Z`),
    ),
  ].join("");

/**
 * The small flags are one drawing mirrored by `side`, which multiplies every x that isn't
 * symmetrical. Their outer corners lie at 66 + 42 = 108 on either side, just inside the permitted
 * 112. The drum comes last because it stands in front of the large banner's foot. In the text for
 * `draw` each line is one shape, so the line breaks must stay.
 */
export function bannerStand() {
  const flagOf = (x: number, y: number, size: number) => scaled(x, y, size, figureMarkup(banner()));
  return [
    groundShadow(104, 17, 0.3, 0, 2),
    platform(90, 14, 12, "#E0D2B0", "#A08A6E"),
    flagOf(0, -24, 0.84),
    [-1, 1]
      .map((side) =>
        place(
          side * 66,
          -14,
          draw(`rod wood 4.5 M0 0L0 -142
          shape #2E8F7C M${side * 2} -138L${side * 42} -132L${side * 32} -114L${side * 42} -92L${side * 2} -88Z
          line #FFE19A 2.5 M${side * 8} -129L${side * 31} -125M${side * 8} -96L${side * 31} -99
          shape steel M0 -162L6 -146L-6 -146Z`),
        ),
      )
      .join(""),
    // Drum
    place(
      0,
      2,
      draw(`
        rod wood 6 M-26 0L-18 -22M26 0L18 -22
        shape #C8452E M-34 -58C-42 -44 -42 -26 -34 -12C-14 -4 14 -4 34 -12C42 -26 42 -44 34 -58Z
        oval #F3E4C0 0 -58 34 11
        line #FFE19A 3 M-37 -44Q0 -32 37 -44M-36 -20Q0 -8 36 -20
        dot bronze -24 -29 3.4
        dot bronze 0 -25 3.4
        dot bronze 24 -29 3.4
        rod wood 4 M-18 -66L14 -56M20 -68L-8 -58
        oval #F0B040 -19 -67 5
        oval #F0B040 21 -69 5`),
    ),
  ].join("");
}

/**
 * Outline shared by the mine and the cave. It stands on y 6 at both sides, and its lower edge
 * bulges to y 11 in the middle, halfway to the control point at 16. The shading in `rock` and the
 * edge of `moss` are drawn to fit it, so all three must change together.
 */
const ROCK =
  "M-108 6C-112 -22 -98 -44 -84 -58C-82 -84 -60 -108 -34 -110C-20 -128 18 -132 34 -114C62 -112 80 -88 84 -62C102 -46 112 -20 108 6Q0 16 -108 6Z";
/**
 * Lays a dark area on the right and a pale one on the left over the body, as if lit from the left,
 * and then adds cracks. `shade` colours both the dark area and the cracks, so it should be darker
 * than `dark`.
 */
const rock = (light: string, dark: string, shade: string) =>
  solid(ROCK, light, dark) +
  flat("M40 -108C66 -102 78 -82 80 -60C98 -44 106 -20 104 4L60 8C76 -30 70 -70 40 -108Z", shade, 0.35) +
  flat("M-78 -56C-76 -82 -56 -102 -32 -105C-50 -86 -58 -66 -60 -44Z", "#FFFFFF", 0.3) +
  stroke("M-88 -34L-76 -24L-80 -10M76 -70L66 -56M-26 -104L-20 -94M88 -30L78 -18", shade, 3, 0.6);
/**
 * Its upper edge runs about two units outside the rock's, for instance at -112 instead of -110 on
 * the left shoulder, so it hides the rock's outline there. It therefore has to be painted after
 * the rock. The wavy lower edge hangs down over the stone.
 */
const moss =
  "M-64 -97C-58 -108 -44 -112 -33 -112C-20 -130 18 -134 35 -116C48 -116 58 -110 66 -102C56 -98 50 -106 42 -99C34 -106 26 -98 18 -106C8 -100 -2 -108 -12 -100C-20 -106 -28 -96 -38 -103C-46 -94 -54 -102 -64 -97Z";

/**
 * The timber hides the edges of the opening. The posts are 14 wide and centred on its sides at -46
 * and 46, and the beam from -86 to -70 covers the top of the arch, which peaks at (-66 - 92) / 2 =
 * -79. Moving the opening means moving the timber too. The rails spread towards the viewer to
 * suggest depth. The cart has its own origin and comes last, in front of the right post, with its
 * load painted before the box so that the rim covers the lower edge of the ore.
 */
export function mineEntrance() {
  return [
    groundShadow(112, 18, 0.3, 0, 4),
    rock("#B8A890", "#6E6258", "#3A2E30"),
    solid(moss, "#A8CC70", "#6F9A50", 2.6),
    solid("M-46 8V-66Q0 -92 46 -66V8Z", "#3A1E1C", "#1A1114", 2.6),
    glow(0, -18, 46, 44, "#FFA850/95"),
    disc(-18, -44, 2.6, 'fill="#FFE9A8"') +
      disc(22, -54, 2, 'fill="#8FE3E0"') +
      disc(28, -34, 2.6, 'fill="#FFE9A8"'),
    // Rails
    stroke("M-12 -14L-40 14M12 -14L34 14", "#5A3A2A", 3.4),
    stroke("M-15 -9H15M-21 -2H21M-28 6H27", "#8A5A34", 4),
    // Timber
    [-46, 46].map((x) => solid(`M${x - 7} -72h14V9h-14Z`, "#C08A54", "#7A4A2C", 2.8)).join(""),
    solid("M-66 -86H66V-70H-66Z", "#D09A5E", "#8A5632", 2.8),
    stroke("M-58 -79H-20M0 -77H52", "#7A4A2C", 2, 0.6),
    solid("M-20 -92H20V-66H-20Z", "#FFE19A", "#B8762E", 2.6),
    draw("rod #7A4A2C 3 M-9 -72L8 -86\nline ink 4 M-1 -88Q10 -88 12 -77"),
    [-58, 58].map((x) => place(x, -70, lamp(0.46))).join(""),
    bystander({ style: "bandit", robe: "#C9862E", sash: "#2C5E7E" }, -74, 12, 0.34, true),
    // Cart
    place(
      48,
      12,
      groundShadow(32, 6),
      solid("M-20 -28L-12 -42L-2 -38L8 -48L18 -36L24 -28Z", "#FFE79A", "#E09A2E", 2.4),
      solid("M-12 -28L-8 -38L0 -32L4 -28Z", "#A8F0E8", "#3F9AA8", 2),
      solid("M-30 -30H30L24 -7H-24Z", "#8FA0A8", "#4A5A68", 2.8),
      stroke("M-26 -22H26", "#D8E4E8", 2.4, 0.8),
      [-14, 14]
        .map((x) => disc(x, -3, 7, paint("#6A4A3A", COLOR.ink, 2.6)) + disc(x, -3, 2, 'fill="#E8C07A"'))
        .join(""),
    ),
  ].join("");
}

/**
 * SVG applies the transforms from right to left, so the crystal is scaled and turned around its
 * foot before it moves to (x, y). A negative `turn` leans it to the left. At size 0.62 and turn
 * -26 the tip, 42 units up, ends about 11 units left of the foot and 23 above it.
 */
const crystal = (x: number, y: number, size: number, turn: number, light: string, dark: string) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size})">${solid("M-8 2L-9 -28L0 -42L9 -28L8 2Z", light, dark, 2.6)}${flat("M-5 -1L-6 -26L-1 -34V-1Z", "#FFFFFF", 0.6)}</g>`;

/** For the parked mounts. */
export const cave = () =>
  [
    groundShadow(112, 18, 0.3, 0, 4),
    rock("#8FB8B4", "#3F6A7A", "#16323E"),
    solid(moss, "#8FD08A", "#4F9A6E", 2.6),
    solid("M-64 8C-70 -40 -48 -88 0 -90C48 -88 70 -40 64 8Z", "#DFFFF0", "#3FA8B0", 3),
    flat("M-16 -88H18L44 8H-42Z", "#FFFFFF", 0.55),
    glow(0, -30, 64, 50, "#F4FFF4/95"),
    flat(
      "M-56 -40L-46 -66L-38 -46L-26 -82L-16 -64L-6 -88H6L16 -68L28 -82L38 -48L46 -64L56 -40C50 -74 30 -88 0 -88C-30 -88 -50 -74 -56 -40Z",
      "#2F6478",
    ),
    crystal(-76, 8, 0.95, -12, "#B8FFF4", "#3FB0B8"),
    crystal(-92, 9, 0.62, -26, "#F0D0FF", "#9A6AD0"),
    crystal(82, 8, 1.05, 10, "#F0D0FF", "#9A6AD0"),
    crystal(98, 9, 0.6, 24, "#B8FFF4", "#3FB0B8"),
    ellipse(0, 6, 62, 12, paint(verticalGradient("#F4FBE4", "#A8CCA8"), COLOR.ink, 2.8)),
    ellipse(0, 5, 50, 8, paint("none", "#7FE8D8", 2.6)),
    scaled(-2, 7, 0.52, figureMarkup(mount("deer"))),
  ].join("");

/**
 * Puts together ready-made garden parts at reduced sizes. The stream is painted after the wheel so
 * that its water lies in front of the wheel's foot, and it ends at x 112, the edge of the
 * permitted width. The bed comes last, in front of the hut. Bed and crop are joined before
 * scaling, so the plants keep their places in the soil.
 */
export const garden = () =>
  [
    groundShadow(110, 18, 0.26, 0, 4),
    scaled(-26, -14, 0.66, hut),
    scaled(66, -44, 0.44, wheelStand + wheel()),
    solid("M30 -2Q78 -12 112 0Q100 12 60 10Q36 8 30 -2Z", "#B8E8F0", "#62ACCC", 2.4),
    scaled(-28, -2, 0.56, bed() + crop(3, 4)),
  ].join("");

/**
 * The stone rim has a radius of 111, which nearly fills the permitted width, and the water lies
 * inside it. The boat and its passenger share an origin at (-22, 2), but the rod, line, fish and
 * splash use the pond's own coordinates, so moving the boat means moving them as well. The rod is
 * stroked twice along the same path: 4.6 wide in ink, then 2.4 in yellow, which leaves an outline
 * of 1.1 on each side. The line ends at (78, -50), close to the fish.
 */
export const pond = () =>
  [
    ellipse(0, 0, 111, 30, paint(verticalGradient("#C9CBBB", "#8C9A8E"), COLOR.ink, 2.8)),
    ellipse(0, -1, 102, 25, paint(verticalGradient("#2F7FA8", "#8FDCE8"), "#3E5A60", 2.4)),
    stroke("M-84 -4h24M-70 8h20M66 -6h22M28 14h30M-20 18h26", "#FFFFFF", 2.4, 0.75),
    // Boat
    place(
      -22,
      2,
      ellipse(0, 2, 72, 9, 'fill="#16323E" fill-opacity=".35"'),
      solid(
        "M-70 -30Q-54 -16 -40 -16H44Q58 -18 72 -34Q70 -6 50 2H-46Q-66 -6 -70 -30Z",
        "#C9824A",
        "#7A4630",
        2.8,
      ),
      stroke("M-62 -18Q-50 -8 -38 -8H44Q58 -10 66 -20", "#F0C080", 2.6),
      solid("M-46 -16V-40Q-44 -68 -16 -70Q12 -68 14 -40V-16Z", "#E8C07A", "#A8703E", 2.8),
      stroke("M-36 -18V-56M-26 -18V-64M-16 -18V-67M-6 -18V-64M4 -18V-56M-45 -42H13", "#7A4A2C", 2, 0.7),
      solid("M-30 -16V-34Q-16 -48 -2 -34V-16Z", "#FFE9A8", "#F5A445", 2.4),
      place(-56, -66, stroke("M0 46V-4H-12", "#5E3324", 4) + place(-12, -4, lamp(0.46))),
      bystander({ style: "strawhat", robe: "#2C6E86", sash: "#C9702E" }, 36, -12, 0.36, true),
    ),
    stroke("M30 -38L66 -92", COLOR.ink, 4.6) + stroke("M30 -38L66 -92", "#E0A84A", 2.4),
    stroke("M66 -92Q76 -70 78 -50", "#FFFFFF", 1.6),
    `<g transform="translate(80 -32) rotate(-66) scale(.2)">${goldenCarp()}</g>`,
    ellipse(82, 6, 20, 5, paint("none", "#FFFFFF", 2.6)),
    flat(
      "M62 -8q-6 -8 -4 -14q6 6 4 14ZM100 -8q8 -8 7 -15q-8 6 -7 15ZM70 0q-8 -5 -10 -10q8 2 10 10Z",
      "#FFFFFF",
      0.95,
    ),
  ].join("");
