/** Background of the river festivals. The screen adds the stalls and moving parts. */

import { bystander } from "../../art/figures/bystander";
import { draw } from "../../art/figures/figureNotation";
import {
  glow,
  gradientShape,
  mountainRange,
  outline,
  scatter,
  stars,
  times,
} from "../../art/scenery/landscapePainting";
import { house, maple, pine } from "../../art/scenery/props";
import { skyLantern } from "../../art/scenery/screenBackgrounds";
import { seededRandom } from "../../art/seededRandom";
import { line, place, scaled, verticalGradient } from "../../art/svg";

/**
 * What differs between the two pictures: colours and a few finished pieces of SVG. The geometry is
 * common to both and comes from river.
 */
interface Season {
  sky: Record<number, string>;
  /**
   * Also puts the darker patches on the disc.
   */
  isStarry: boolean;
  /** The moon or sun. */
  disc: [top: string, bottom: string, halo: string];
  far: { color: string; haze: string };
  /**
   * Unlike the far range, this one gets trees, made from the pine colour.
   */
  near: { color: string; haze: string };
  pine: string;
  roof: string;
  ground: Record<number, string>;
  water: Record<number, string>;
  /** `top` and `bottom`: of the stone. */
  quay: [top: string, bottom: string, kerb: string, wave: string];
  grass: string;
  /** Of the bridge. */
  rail: string;
  /** SVG. Drawn on both banks. */
  tree: string;
  /**
   * SVG painted last, over everything else.
   */
  besides: string;
}

/**
 * Where the river begins at the horizon. Perspective starts here too, with scaleAt giving 0.2.
 */
const TOP = 486;
/**
 * Below the 1280 of the normal screen, so that taller ones are filled as well.
 */
const BOTTOM = 1500;

/** y, x of the river's middle, and half its width. */
const COURSE = [
  [TOP, 392, 16],
  [560, 376, 42],
  [660, 352, 66],
  [770, 366, 84],
  [880, 398, 104],
  [990, 470, 146],
  [1100, 548, 186],
  [1200, 606, 214],
  [1300, 650, 250],
  [BOTTOM, 740, 330],
];

/**
 * Finds the two course points around y and blends between them. Expects y of at least TOP. From
 * BOTTOM on, findIndex gives -1 and slice(-2) takes the last two points, so the final stretch is
 * continued.
 */
export function river(y: number) {
  const next = COURSE.findIndex(([at]) => at > y);
  const [from, to] = COURSE.slice(next < 1 ? -2 : next - 1);
  const share = (y - from[0]) / (to[0] - from[0]);
  // Six tenths straight line and four tenths smoothstep, which softens the bends at the course
  // points. It is 0 at share 0 and 1 at share 1, so the stretches join without a gap. For y 1045
  // share and progress are both 0.5, which gives x 509 and half 166.
  const progress = share * (0.6 + 0.4 * share * (3 - 2 * share));
  return { x: from[1] + (to[1] - from[1]) * progress, half: from[2] + (to[2] - from[2]) * progress };
}

/** For perspective. */
const scaleAt = (y: number) => 0.2 + (y - TOP) / 700;

/**
 * Points down one bank, 12 apart, from y 486 to 1494. The side is -1 for left and 1 for right, and
 * away is a distance from the water that shrinks towards the horizon. At y 486, bank(-1, 26)
 * begins at 392 - (16 + 26 * 0.2) = 370.8.
 */
const bank = (side: number, away = 0) =>
  times(Math.floor((BOTTOM - TOP) / 12) + 1, (i) => {
    const y = TOP + i * 12;
    const { x, half } = river(y);
    return [x + side * (half + away * scaleAt(y)), y];
  });

/**
 * Goes down one edge and back up the other; without the reversal the outline would cross itself.
 */
const strip = (side: number, from: number, to: number) =>
  `M${outline([...bank(side, from), ...bank(side, to).toReversed()])}Z`;

function promenade(side: number, [top, bottom]: Season["quay"]) {
  const joints = times(30, (i) => {
    // The gaps grow towards the viewer, from about 8 between the first two joints to about 67
    // between the last two.
    const y = 500 + 7 * i + 1.05 * i * i;
    const { x, half } = river(y);
    const [from, to] = [26, 172].map((away) => x + side * (half + away * scaleAt(y)));
    return `M${from.toFixed(0)} ${y}L${to.toFixed(0)} ${(y + 6 * scaleAt(y)).toFixed(0)}`;
  });
  const rows = [62, 98, 134].map((away) => `M${outline(bank(side, away))}`);
  return (
    `<path d="${strip(side, 26, 172)}" fill="${verticalGradient(top, bottom)}" fill-opacity=".75"/>` +
    `<path d="${strip(side, 164, 180)}" fill="${verticalGradient(top, bottom)}"/>` +
    `<path d="${joints.join("")}${rows.join("")}" fill="none" stroke="#1C3240" stroke-width="2" stroke-opacity=".35"/>`
  );
}

/** Between the promenade and the water. */
function wall(side: number, [top, bottom, kerb]: Season["quay"]) {
  const joints = times(34, (i) => {
    const y = 700 + 14 * i + 0.4 * i * i;
    const { x, half } = river(y);
    // Alternates between the two courses of stone on either side of the line at 13, so that the
    // joints are staggered. The signed width below makes them run away from the water on both
    // banks.
    const [from, to] = i % 2 ? [13, 26] : [0, 13];
    return `M${(x + side * (half + from * scaleAt(y))).toFixed(0)} ${y}h${(side * (to - from) * scaleAt(y)).toFixed(0)}`;
  });
  return (
    `<path d="${strip(side, 0, 26)}" fill="${verticalGradient(top, bottom)}"/>` +
    `<path d="M${outline(bank(side, 13))}${joints.join("")}" fill="none" stroke="#1C3240" stroke-width="2" stroke-opacity=".4"/>` +
    `<path d="${strip(side, 24, 34)}" fill="${verticalGradient(kerb, bottom)}" fill-opacity=".8"/>` +
    line(`M${outline(bank(side, 26))}`, kerb, 3.5)
  );
}

function verge(side: number, color: string) {
  // Seeded anew in each call, so both banks get the same numbers and their tufts mirror each other
  // across the river.
  const random = seededRandom(41);
  const tufts = times(90, () => {
    // An exponent below 1 moves the tufts towards the viewer: 0.5 becomes about 0.62 and gives y
    // 1149 instead of 1050.
    const y = 620 + random() ** 0.7 * 860;
    const { x, half } = river(y);
    // Starts at 184, just outside the promenade's edge at 180. The exponent above 1 crowds the
    // tufts near that edge.
    const at = x + side * (half + (184 + random() ** 1.6 * 240) * scaleAt(y));
    const size = scaleAt(y);
    const blade = (from: number, to: number, high: number) =>
      `M${(at + from * size).toFixed(0)} ${y.toFixed(0)}l${((to - from) * size).toFixed(1)} ${(-high * size).toFixed(1)}`;
    return blade(-3, -8, 9) + blade(0, 0, 13) + blade(3, 9, 8);
  });
  return `<path d="${tufts.join("")}" stroke="${color}" stroke-width="2.5" stroke-linecap="round" stroke-opacity=".5"/>`;
}

/** Includes the reflection of the moon or sun. */
function waves(color: string) {
  // Ripples and shimmer share this generator. The ripples take three numbers each, 240 in all,
  // before the shimmer starts, so changing their count also changes the shimmer.
  const random = seededRandom(77);
  const ripples = times(80, () => {
    const y = 560 + random() ** 0.7 * 860;
    const { x, half } = river(y);
    const width = (14 + random() * 40) * scaleAt(y);
    return `M${(x + (random() * 2 - 1) * half * 0.8 - width / 2).toFixed(0)} ${y.toFixed(0)}h${width.toFixed(0)}`;
  });
  // A column of bars along the river's middle, from y 520 to 925. They grow wider and thicker
  // downwards while their opacity falls from 0.5 to about 0.1.
  const shimmer = times(46, (i) => {
    const width = (26 + random() * 50) * (0.25 + i / 40);
    const y = 520 + i * 9;
    const x = river(y).x + 6 - width / 2 + (random() - 0.5) * 16;
    return `<rect x="${x.toFixed(0)}" y="${y}" width="${width.toFixed(0)}" height="${(2 + i / 16).toFixed(1)}" rx="2" fill="#FFF0C0" fill-opacity="${(0.5 - i * 0.009).toFixed(2)}"/>`;
  });
  return `${shimmer.join("")}<path d="${ripples.join("")}" stroke="${color}" stroke-width="2.5" stroke-linecap="round" stroke-opacity=".35"/>`;
}

/**
 * Kept apart from the bridge because riverside draws it a second time, over the couple, who then
 * stand behind the railing. Both drawings need the same position and scale.
 */
const RAIL = "M-116 0Q-60 -26 -44 -43Q0 -73 44 -43Q60 -26 116 0";

function bridge(rail: string) {
  const deck = "M-124 18Q-60 -8 -44 -26Q0 -56 44 -26Q60 -8 124 18";
  const posts = times(11, (i) => {
    const x = -110 + i * 22;
    // A bell curve that roughly follows the arch. At x 0 the post goes from -39 up to -56, between
    // the deck at about -41 and the rail at -58; at x -110 it starts at 15.
    return `M${x} ${(17 - 56 * Math.exp(-((x / 62) ** 2))).toFixed(0)}v-17`;
  });
  return [
    `<path d="${deck}V34Q70 22 48 14A50 40 0 0 0 -48 14Q-70 22 -124 34Z" fill="${verticalGradient("#8FA8A8", "#3E5A68")}"/>`,
    line("M-48 16A50 42 0 0 1 48 16", "#2A4456", 5),
    line(deck, "#C8D4C8", 5),
    line(posts.join(""), rail, 3.5),
    line(RAIL, rail, 3.5),
  ].join("");
}

/** A stone lantern. */
const post = draw(`
  glow #FFC865/90 0 -30 34 34
  patch #5C7478 M-6 2L-5 -20L-9 -24L9 -24L5 -20L6 2Z
  patch #FFF0B8 M-7 -24L-7 -38L7 -38L7 -24Z
  patch #3A5058 M-12 -36L0 -48L12 -36Z`);

const posts = () =>
  times(8, (i) => {
    // The steps widen towards the viewer: 590, 643 and so on to 861 for the fifth pair. The sixth
    // would stand at 953, past both limits, so ten lanterns remain.
    const y = 590 + 78 * i * (0.62 + i * 0.062);
    const { x, half } = river(y);
    // No lanterns further down the quay: the stalls stand there.
    return [-1, 1].map((side) =>
      y < (side < 0 ? 940 : 900)
        ? scaled(x + side * (half + 15 * scaleAt(y)), y, 0.34 + (y - 560) / 900, post)
        : "",
    );
  })
    .flat()
    .join("");

/** On the bridge. */
const couple = () =>
  bystander({ style: "buns", robe: "#C04A62", sash: "#E0B04A" }, 364, 472, 0.27, true) +
  bystander({ style: "scholar", robe: "#3E7A92", sash: "#E8C84A" }, 420, 472, 0.28);

/**
 * Paints from the horizon to the front, and the order of the list decides what covers what. The
 * promenade, grass and walls come before the water, the bridge before the couple, and the quay
 * lanterns after both.
 */
export function riverside(season: Season) {
  const {
    sky,
    isStarry,
    disc,
    far,
    near,
    pine: needles,
    roof,
    ground,
    water,
    quay,
    grass,
    rail,
    tree,
    besides,
  } = season;
  const [bright, low, halo] = disc;
  // Houses of more than two levels get the smaller taper, 7 instead of 16.
  const town = (x: number, y: number, size: number, levels: number, width = 60) =>
    scaled(x, y, size, house({ levels, width, taper: levels > 2 ? 7 : 16, wall: "#A2452F", roof }));
  // Uses the same bank points as the inner edge of the walls, so water and stone meet without a
  // gap.
  const surface = `M${outline([...bank(-1), ...bank(1).toReversed()])}Z`;
  return [
    gradientShape("M0 -180H720V1280H0Z", sky),
    isStarry ? stars(720, 360, 80) : "",
    glow(476, 236, 300, 300, halo),
    `<circle cx="476" cy="236" r="92" fill="${verticalGradient(bright, low)}"/>`,
    isStarry
      ? `<g fill="#F3CF9C" fill-opacity=".35"><ellipse cx="440" cy="206" rx="26" ry="18"/><ellipse cx="510" cy="268" rx="30" ry="20"/><ellipse cx="500" cy="196" rx="14" ry="10"/></g>`
      : "",
    mountainRange("60 230 260, 210 190 150, 560 220 170, 690 230 300, 380 190 110", 500, far, 100),
    glow(360, 470, 460, 70, "#FFDFA0/60"),
    mountainRange("-10 240 190, 740 240 200", 520, { ...near, tree: pine(needles) }, 128),
    town(196, 486, 0.62, 4),
    glow(196, 440, 70, 80, "#FFB650/35"),
    town(112, 496, 0.5, 2, 84),
    town(610, 500, 0.52, 2, 90),
    town(520, 496, 0.42, 1, 80),
    town(284, 494, 0.42, 1, 76),
    town(680, 500, 0.5, 3),
    gradientShape(`M0 490Q200 478 360 488T720 486V${BOTTOM}H0Z`, ground),
    promenade(-1, quay) + promenade(1, quay),
    glow(360, 506, 470, 34, "#FFD890/45"),
    [-1, 1].map((side) => verge(side, grass) + wall(side, quay)).join(""),
    gradientShape(surface, water),
    waves(quay[3]),
    glow(390, 500, 260, 40, "#FFE0A0/45"),
    scaled(392, 516, 1.25, bridge(rail)),
    couple(),
    scaled(392, 516, 1.25, line(RAIL, rail, 3.5)),
    posts(),
    scaled(684, 964, 1.36, tree),
    // Only visible on tall screens.
    scaled(176, 1556, 1.1, tree) + scaled(34, 1530, 1.2, tree),
    besides,
  ].flat();
}

/**
 * A turn of 2.4 radians, about 137.5 degrees, keeps the blossoms from lining up in spokes. Since
 * 37 and 70 have no common factor, the 34 distances all differ: 18, 55, 22 and so on. The cloud is
 * flattened and centred 146 above the foot of the tree.
 */
const BLOSSOMS = times(34, (i) => {
  const [angle, away] = [i * 2.4, 18 + ((i * 37) % 70)];
  const [x, y] = [Math.cos(angle) * away * 1.05, -146 + Math.sin(angle) * away * 0.62];
  return `<circle cx="${x.toFixed(0)}" cy="${y.toFixed(0)}" r="${2.5 + (i % 3)}" fill="${i % 2 ? "#FFD3DE" : "#F6A2B8"}" fill-opacity=".85"/>`;
}).join("");

/** Distant sky lanterns. */
const AFAR =
  "178 280 0.4, 330 196 0.36, 634 330 0.36, 570 396 0.22, 286 320 0.28, 352 372 0.18, 420 404 0.14, 238 396 0.18, 330 420 0.12, 476 420 0.12, 54 330 0.3";

/**
 * The equal colours at 0 and 12 keep the top of the sky even.
 */
export const NIGHT: Season = {
  sky: { 0: "#101D33", 12: "#101D33", 30: "#1E3C5A", 44: "#5C8A98", 49: "#C9B98E" },
  isStarry: true,
  disc: ["#FFF8DC", "#FBDDA8", "#8FC0C4/80"],
  far: { color: "#3F6A7C", haze: "#A9B89A" },
  near: { color: "#274C60", haze: "#5C8088" },
  pine: "#173746",
  roof: "#1E3947",
  ground: { 0: "#3C5C62", 12: "#2C4A58", 60: "#223C4C", 100: "#182C3C" },
  water: { 0: "#B8B890", 10: "#5C8C98", 40: "#245070", 100: "#122A44" },
  quay: ["#5F8084", "#22394A", "#A9C0B0", "#9FD0D8"],
  grass: "#4E7A70",
  rail: "#E6E4CC",
  tree: maple("#C8648A") + BLOSSOMS,
  besides: scatter(AFAR, skyLantern),
};

/** A maple leaf. */
export const FALLEN = "M-9 0C-5 -6 -2 -3 0 -9C2 -3 5 -6 9 0C4 1 4 5 0 4C-4 5 -4 1 -9 0Z";

const litter = () => {
  const random = seededRandom(12);
  return times(90, (i) => {
    const y = 560 + random() ** 0.8 * 860;
    const { x, half } = river(y);
    // At least 40 from the water, so the leaves fall beyond the wall, which ends at 26.
    const away = (40 + random() * 260) * scaleAt(y);
    // Odd leaves go to the right bank, even ones to the left; the colour changes in steps of
    // three, so both banks get all three colours.
    const at = x + (i % 2 ? 1 : -1) * (half + away);
    const color = ["#E8713A", "#F6B24A", "#C83E2A"][i % 3];
    return `<path d="${FALLEN}" fill="${color}" transform="translate(${at.toFixed(0)} ${y.toFixed(0)}) rotate(${i * 40}) scale(${scaleAt(y).toFixed(2)})" fill-opacity=".85"/>`;
  }).join("");
};

/** In an upper corner. */
const BOUGH = draw(`
  line #5A3028 13 M-20 40C40 60 90 50 150 84
  line #5A3028 7 M60 56C90 80 100 110 130 130M100 62C150 56 180 40 220 46
  dot #B8362A 10 30 74 46
  dot #D5502E 70 64 60 38
  dot #C8402E 150 96 62 36
  dot #E8713A 216 50 52 30
  dot #E8863A 118 136 46 26
  dot #F6A04A 40 22 44 24
  dot #F6B24A 168 84 34 17
  dot #FFC870 216 42 26 11
  dot #F6A04A 116 128 24 11`);

/**
 * Built while the module loads: litter runs at once, so it, BOUGH and COURSE must be declared
 * further up.
 */
export const AUTUMN: Season = {
  sky: { 0: "#5A4A6E", 12: "#5A4A6E", 30: "#B0627A", 42: "#F29A6A", 49: "#FFD898" },
  isStarry: false,
  disc: ["#FFF6D0", "#FFC878", "#FFE0A0/90"],
  far: { color: "#B06A72", haze: "#FFCF9A" },
  near: { color: "#7E4A5E", haze: "#D88A6A" },
  pine: "#A8452E",
  roof: "#3E3450",
  ground: { 0: "#C08A5A", 12: "#9A6A50", 60: "#6E4A48", 100: "#4A323C" },
  water: { 0: "#FFD89A", 10: "#E09A78", 40: "#8A5A78", 100: "#3E3258" },
  quay: ["#B08C78", "#5E4450", "#F0CCA0", "#FFD8B0"],
  grass: "#B98A4A",
  rail: "#C8402E",
  tree: maple("#D5502E"),
  besides:
    litter() +
    place(0, 92, BOUGH) +
    scaled(40, 560, 0.5, maple("#E0702E")) +
    scaled(660, 560, 0.46, maple("#C8402E")) +
    scaled(-6, 800, 1.1, maple("#C8402E")),
};
