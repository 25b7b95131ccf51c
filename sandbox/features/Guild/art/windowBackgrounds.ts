/*
 * Paints the backdrops of the guild's windows and the figures in front of them, as SVG markup.
 * Unlike the popup scenes, these get their width from the caller too, and much of what stands on
 * the ground is measured from the lower edge. Backdrops come back as lists of pieces, groups of
 * figures as joined strings, and in both a later piece covers an earlier one. The elder's dress
 * and the colours per emblem are shared constants.
 */
import { bystander } from "../../../art/figures/bystander";
import { figureMarkup } from "../../../art/figures/figure";
import { furnaceAtRest } from "../../../art/figures/furnace";
import { mount } from "../../../art/figures/mounts";
import { brackets, groundShadow, lamp, postAt, solid, stroke } from "../../../art/scenery/buildingParts";
import { glow, gradientShape, mountainRange, scatter, times } from "../../../art/scenery/landscapePainting";
import { crane, maple, pine } from "../../../art/scenery/props";
import { desk } from "../../../art/scenery/writingDesk";
import { type IconName, icon } from "../../../art/skin/icons";
import { COLOR, disc, mix, paint, place, scaled } from "../../../art/svg";
import { hall, market, rolls } from "./buildings";
import type { Emblem } from "./emblems";

/**
 * The popup scenes write out the same four values for their elder, so a change of dress has to be
 * made there as well for him to remain the same person.
 */
const ELDER = { style: "elder", robe: "#2E7A78", sash: "#C9A04A", rarity: 4 } as const;

/** Behind the guild's log. */
export const archive = (width: number, height: number) => {
  // Shelves, light, posts and boards are all measured from this line, so they move together when
  // the window's height changes.
  const floor = height - 96;
  // The count keeps the lowest shelf at least 4 above the floor. For a height of 700 the floor is
  // at 604, and 544 / 62 gives 8 shelves, from 118 to 552. A height of 217 gives none.
  const shelves = times(Math.floor((floor - 60) / 62), (i) => 118 + i * 62);
  // The rolls come before the boards, which cover their lower edge. The dark gradient then dims
  // both, most at the top; light, floor, posts and lamps follow it and keep their full colours.
  // The joints of the floor are 165 apart at the back and 212 in front, for depth. `flat` undoes
  // the lists that `map` leaves for posts and lamps.
  return [
    gradientShape(`M0 0H${width}V${height}H0Z`, { 0: "#5A2A22", 60: "#7A4630", 100: "#5A2F22" }),
    ...shelves.map((y, i) => scaled(14, y, 2, rolls(0, 0, 292, 31 + i))),
    ...shelves.map((y) => solid(`M0 ${y}H${width}V${y + 9}H0Z`, "#A8683C", "#6A3C26", 2.4)),
    gradientShape(`M0 0H${width}V${height}H0Z`, { 0: "#33181A/70", 45: "#33181A/45", 70: "#33181A/10" }),
    glow(width / 2, floor - 120, 360, 300, "#FFC878/60"),
    solid(`M0 ${floor}H${width}V${height}H0Z`, "#96593A", "#4A2620"),
    stroke(
      times(4, (i) => `M${60 + i * 165} ${floor + 2}L${-10 + i * 212} ${height}`).join(""),
      "#4A2620",
      2.4,
      0.7,
    ),
    [0, width].map((x) => postAt(x, floor + 8, floor, 34)),
    brackets(width, 0, 22),
    [70, width - 70].map((x) => place(x, 22, lamp(1.1))),
  ].flat();
};

/**
 * The desk comes last and 52 lower than the elder, so that he sits behind it. It is 6 to the left
 * of him: move both together.
 */
export const chroniclers = (width: number, height: number) =>
  [
    bystander({ style: "buns", robe: "#7A52B0", sash: "#E0607A" }, 96, height - 40, 0.8, true),
    bystander(ELDER, width / 2 + 36, height - 70, 1.14),
    place(width / 2 + 30, height - 18, ...desk()),
  ].join("");

/**
 * The box is painted over the icon and starts at 34 of its 44, so the goods peep out at the top. A
 * box is 56 wide and `cart` sets them 58 apart, which leaves a gap of 2; the cart's bed, painted
 * later, hides their lowest 6.
 */
const crate = (x: number, y: number, iconName: IconName) =>
  place(
    x,
    y,
    icon(iconName, 44),
    solid("M-6 34H50V72H-6Z", "#C98A4A", "#8A5230", 2.6),
    stroke("M-4 52H48", "#5E3324", 2.2),
  );

/** With the shop's goods. The wheel touches the ground at (0, 0). */
const cart = () => [
  groundShadow(120, 10, 0.3, 0, 0),
  crate(-84, -140, "elixir"),
  crate(-26, -140, "sycee"),
  crate(32, -140, "scroll"),
  solid("M-112 -74H112L100 -40H-100Z", "#B8763A", "#7A4630"),
  stroke("M-106 -58H106", "#5E3324", 2.4),
  stroke("M104 -56H186", COLOR.ink, 10),
  stroke("M104 -56H186", "#A8683C", 5),
  disc(0, -36, 36, paint("#96593A", COLOR.ink, 3)),
  disc(0, -36, 25, paint("#E8B878", COLOR.ink, 2.6)),
  stroke(
    times(
      4,
      (i) =>
        `M${-25 * Math.cos((i * Math.PI) / 4)} ${-36 - 25 * Math.sin((i * Math.PI) / 4)}L${25 * Math.cos((i * Math.PI) / 4)} ${-36 + 25 * Math.sin((i * Math.PI) / 4)}`,
    ).join(""),
    "#7A4630",
    5,
  ),
  disc(0, -36, 7, paint("#E0B45E", COLOR.ink, 2.4)),
];

/** Above the calendar's weekly activities. */
export const delivery = (width: number, height: number) => [
  gradientShape(`M0 0H${width}V${height}H0Z`, { 0: "#5FA0A6", 55: "#FBE7BE" }),
  glow(430, 170, 180, 180, "#FFF6D8"),
  disc(430, 170, 52, 'fill="#FFFBE8"'),
  scatter("250 110 0.7, 306 84 0.5, 560 70 0.5", crane),
  mountainRange(
    "40 320 210, 200 320 150, 560 330 230, 380 330 110",
    330,
    { color: "#8FBAB2", haze: "#F2E8CC" },
    12,
  ),
  scatter("30 330 0.9, 580 334 0.8", pine("#2F6A54")),
  gradientShape(`M0 316Q${width / 2} 296 ${width} 316V${height}H0Z`, { 0: "#A9C27A", 100: "#7BA65A" }),
  gradientShape(`M0 ${height - 112}Q${width / 2} ${height - 150} ${width} ${height - 104}V${height}H0Z`, {
    0: "#F1D9A4",
    100: "#D8B47A",
  }),
  place(560, height - 150, scaled(0, 0, 1.1, maple("#E8783A"))),
];
/**
 * From back to front: the man, the stall, the cart and the ox. The cart's shaft reaches 186 to the
 * right of its wheel, to x 454, and the ox at 486 is painted over its end, so cart and ox have to
 * keep their distance.
 */
export const deliverers = (_width: number, height: number) =>
  [
    bystander({ style: "shaven", robe: "#B8763A", sash: "#D5452D" }, 404, height - 112, 0.72),
    scaled(176, height - 116, 1.32, market()),
    scaled(268, height - 26, 1, cart().join("")),
    scaled(486, height - 24, 0.84, figureMarkup(mount("ox"))),
  ].join("");

/** Above the list of members who ask for help. */
export const forge = (width: number, height: number) =>
  [
    gradientShape(`M0 0H${width}V${height}H0Z`, { 0: "#4A2620", 70: "#96593A", 100: "#6A3C26" }),
    glow(width / 2, height - 80, 240, 150, "#FFC878/85"),
    [0, width].map((x) => postAt(x, height - 28, height, 30)),
    brackets(width, 0, 16),
    solid(`M0 ${height - 30}H${width}V${height}H0Z`, "#8A6A58", "#5E4038", 2.6),
  ].flat();

/** They stand to the left of the figure that holds the window's board. */
export const helpers = (width: number, height: number) =>
  [
    scaled(width / 2, height - 16, 0.5, figureMarkup(furnaceAtRest("ronglu"))),
    bystander({ style: "braid", robe: "#C9862E", sash: "#2C5E7E" }, width / 2 - 118, height - 12, 0.56, true),
    bystander({ style: "buns", robe: "#7A52B0", sash: "#E0607A" }, width / 2 - 214, height - 10, 0.5, true),
  ].join("");

/**
 * The caller chooses only the place; size and dress are fixed.
 */
export const gatekeeper = (x: number, y: number) => bystander(ELDER, x, y, 0.56, true);

/** Only shown if somebody has applied. */
export const visitors = (width: number, height: number) =>
  [
    bystander({ style: "strawhat", robe: "#56744A", sash: "#C9702E" }, width / 2 + 116, height - 18, 0.6),
    bystander({ style: "ponytail", robe: "#3A6EA8", sash: "#E0B04A" }, width / 2 + 196, height - 8, 0.6),
    bystander({ style: "buns", robe: "#C04A62", sash: "#2E8F7C" }, width / 2 - 150, height - 10, 0.6, true),
  ].join("");

/**
 * `satisfies` makes the compiler demand an entry for each emblem but doesn't check what is in it.
 * `neighbour` reads all five fields, and `sky` needs three colours, from top to horizon. The trees
 * are drawn once, when the module loads, and reused.
 */
const LANDS = {
  crane: {
    sky: ["#1F3A54", "#5E8A94", "#E8C79A"],
    hill: "#4E7C88",
    ground: "#7E9A86",
    tiles: "#2E5A8C",
    tree: pine("#2F5E5A"),
  },
  flame: {
    sky: ["#4A2E4E", "#B4566A", "#FFC08A"],
    hill: "#8A5A6C",
    ground: "#A8805E",
    tiles: "#A2432E",
    tree: maple("#C8502E"),
  },
  pine: {
    sky: ["#2F6A74", "#8FC0A8", "#F4E4B4"],
    hill: "#5C9490",
    ground: "#8DB565",
    tiles: "#2F7A5C",
    tree: pine("#2F6A54"),
  },
  lotus: {
    sky: ["#33285A", "#8A6AA8", "#F0C8C0"],
    hill: "#6A5A92",
    ground: "#8A92A0",
    tiles: "#6A4A9A",
    tree: maple("#D88AB0"),
  },
  sword: {
    sky: ["#2A3A4E", "#8FA6B8", "#EEF2F2"],
    hill: "#7F98AA",
    ground: "#DDE5E8",
    tiles: "#4A5664",
    tree: pine("#3E6672", "#FFFFFF"),
  },
} satisfies Record<Emblem, unknown>;

/** A guild's house, for the list of all guilds. */
export const neighbour = (emblem: Emblem, width: number, height: number) => {
  // The last colour of the sky is also the haze of the hills, so that they fade into the horizon.
  const { sky, hill, ground, tiles, tree } = LANDS[emblem];
  // Disc and house share `width * 0.62`, about 376 at a width of 606, so the house stands in front
  // of the light. The ground starts at 196 and the house at 212, a little way into it; the trees
  // are lower still, yet the house is painted over them.
  return [
    gradientShape(`M0 0H${width}V${height}H0Z`, { 0: sky[0], 45: sky[1], 75: sky[2] }),
    disc(width * 0.62, 74, 84, 'fill="#FFF3CE"'),
    mountainRange("60 220 130, 260 190 90, 560 240 150", 208, { color: hill, haze: sky[2] }, 21),
    gradientShape(`M0 196H${width}V${height}H0Z`, { 0: ground, 100: mix(ground, COLOR.ink, 0.35) }),
    scatter("196 222 0.62, 590 226 0.72", tree),
    scaled(width * 0.62, 212, 0.45, hall("", tiles)),
  ];
};
