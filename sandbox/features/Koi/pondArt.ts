/** The lamps aren't part of the pond: the screen places them on it. */

import { figureMarkup, unarmed } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { hero } from "../../art/figures/humans";
import { brackets, lamp, post, roof, solid } from "../../art/scenery/buildingParts";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../art/scenery/landscapePainting";
import { maple, pine, stone } from "../../art/scenery/props";
import { seededRandom } from "../../art/seededRandom";
import { COLOR, line, place, scaled, verticalGradient } from "../../art/svg";

/**
 * Height of the water's near edge in the picture. The pavilion's origin is placed here, so its
 * deck spans 334 to 354 and its stilts reach down to 372, into the water, whose upper edge lies
 * near 340. Moving the edge of the water shape in `pond` means moving this too.
 */
const SHORE = 346;

/**
 * Turning mirrors the figure about its own x = 0, so it keeps the place that the caller gives it
 * and merely faces the other way.
 */
const visitor = (look: Parameters<typeof hero>[0], isTurned = false) =>
  `<g transform="scale(${isTurned ? -1 : 1} 1)">${figureMarkup(unarmed(hero(look)))}</g>`;

/**
 * The parts are painted in this order, later ones over earlier ones: the visitors come after the
 * bright wall but before the posts and the railing, and the roof covers the tops of the posts. The
 * origin is the middle of the deck. The string is built once, when the module loads.
 */
const pavilion = [
  '<ellipse cx="0" cy="10" rx="170" ry="14" fill="#0C3442" fill-opacity=".45"/>',
  glow(0, -70, 170, 110, "#FFC060/80"),
  solid("M-122 -12H122V8H-122Z", "#B8743E", "#6E3E26"),
  ...[-104, -40, 40, 104].map((x) => solid(`M${x - 5} 6h10v20h-10Z`, "#7A4630", "#4A2A20", 2.5)),
  solid("M-96 -108H96V-12H-96Z", "#FFE0A0", "#F2A650", 2.5),
  scaled(-36, -10, 0.4, visitor({ style: "buns", robe: "#C04A62", sash: "#E0B04A" })),
  scaled(38, -10, 0.42, visitor({ style: "scholar", robe: "#3E7A92", sash: "#E8C84A" }, true)),
  ...[-96, 96].map((x) => place(x, -10, post(100, 13))),
  line("M-96 -34H-72M72 -34H96", COLOR.ink, 4),
  brackets(102, -124, 14),
  place(0, -124, roof({ eaves: 146, ridge: 62, height: 62, lift: 30, color: "#2F7A74" })),
  ...[-66, 66].map((x) => place(x, -110, lamp(0.62))),
  ...[-138, 138].map((x) => place(x, -142, lamp(0.6))),
].join("");

/**
 * The outline is nearly a circle of radius 46 around the origin, with a notch that opens to the
 * right before turning. The scaling applies before the turn, so the flattening to 0.8 turns with
 * the leaf: at a turn near 90 it looks narrow instead of low.
 */
export const leaf = (x: number, y: number, size: number, turn: number) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size} ${size * 0.8})">
    <path d="M0 0L44 -14A46 46 0 1 0 40 22Z" fill="${verticalGradient("#4FA87A", "#256A56")}"/>
    <path d="M0 0L-40 -16M0 0L-44 8M0 0L-26 34M0 0L6 44M0 0L-18 -40M0 0L12 -42" stroke="#8FD8A0" stroke-width="2.5" stroke-opacity=".6"/></g>`;

const bloom = draw(`
  patch #E86A92 M-34 0C-34 -16 -22 -24 -14 -16C-12 -32 12 -32 14 -16C22 -24 34 -16 34 0Q0 16 -34 0Z
  patch #FFB8CC M-22 2C-22 -12 -10 -20 -6 -14C-4 -28 4 -28 6 -14C10 -20 22 -12 22 2Q0 12 -22 2Z
  patch #FFF0D8 M-8 2Q0 -22 8 2Q0 8 -8 2Z`);

export function pond() {
  // The fixed seed gives the same ripples on each call.
  const random = seededRandom(31);
  // All ripples are joined into one path, so the single `replace` below sets the opacity for the
  // whole set.
  const ripples = times(90, () => {
    // The three values take their random numbers in this order, so reordering them moves the
    // ripples. With 0.5 three times, y is 800, x is 360 and the length 37, which gives "M360
    // 800q19 5 37 0".
    const [y, x, long] = [350 + random() * 900, random() * 720, 14 + random() * 46];
    return `M${x.toFixed(0)} ${y.toFixed(0)}q${(long / 2).toFixed(0)} 5 ${long.toFixed(0)} 0`;
  }).join("");
  // From back to front: sky, mountains, far bank, water, then what stands or floats on it. The
  // water has to follow the bank, whose lower edge it hides.
  return [
    gradientShape("M0 -180H720V420H0Z", {
      0: "#16284C",
      40: "#1E3A66",
      64: "#5A6E9A",
      82: "#E89A8E",
      92: "#FFD09A",
    }),
    stars(720, 150, 40),
    glow(360, 300, 460, 130, "#FFE0A8/80"),
    mountainRange(
      "70 210 200, 250 150 130, 560 190 180, 690 200 220",
      340,
      { color: "#6A7AA0", haze: "#F0B898" },
      100,
    ),
    mountainRange(
      "-20 220 150, 750 240 190",
      350,
      { color: "#3E5478", haze: "#B89098", tree: pine("#2A3E5C") },
      128,
    ),
    gradientShape("M0 318Q180 300 360 312T720 308V372H0Z", { 0: "#4E7A62", 100: "#2A4E50" }),
    gradientShape("M0 344Q200 334 360 340T720 336V1460H0Z", {
      0: "#F0B898",
      4: "#6E98A0",
      12: "#2E7480",
      46: "#15505E",
      100: "#0C3442",
    }),
    glow(360, 360, 340, 50, "#FFE6B0/70"),
    line(ripples, "#9FE0D8", 2.4).replace("<path", '<path stroke-opacity=".28"'),
    place(360, SHORE, pavilion),
    scaled(52, 350, 0.84, maple("#F08AA8")),
    scaled(676, 352, 0.7, maple("#E0743E")),
    scatter("20 354 0.8, 704 354 0.7", stone),
    leaf(132, 418, 1.2, 200),
    leaf(605, 414, 1.1, 300),
    leaf(126, 892, 1.25, 100),
    leaf(610, 888, 1.2, 20),
    leaf(66, 1006, 1, 40),
    leaf(650, 386, 0.8, 160),
    scaled(110, 408, 0.7, bloom),
  ];
}

/**
 * Both states share one outline around the origin, 80 wide and 76 high, so a lamp doesn't shift
 * when it lights up. Only the lit one has a glow, which reaches beyond the outline.
 */
export const waterLamp = (isLit: boolean) =>
  [
    isLit ? glow(0, 0, 48, 48, "#FFB650/75") : "",
    '<ellipse cx="0" cy="36" rx="42" ry="9" fill="#062028" fill-opacity=".45"/>',
    solid(
      "M-36 -22Q-40 -36 -26 -38H26Q40 -36 36 -22L40 28Q40 38 28 38H-28Q-40 38 -40 28Z",
      isLit ? "#FFDB90" : "#5E8A90",
      isLit ? "#EE7A34" : "#2E5560",
      3.5,
    ),
    `<path d="M-26 -30H26L28 24H-28Z" fill="${isLit ? verticalGradient("#FFFDEB", "#FFD27A") : verticalGradient("#86A8A8", "#4E7880")}" fill-opacity=".85"/>`,
    line("M-34 -24H34M-38 28H38", isLit ? "#B8502A" : "#24444E", 3),
  ].join("");
