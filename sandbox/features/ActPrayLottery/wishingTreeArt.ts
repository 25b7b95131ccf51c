/** Background, with extra height for tall phones. The screen adds prizes and moving parts. */

import { bystander } from "../../art/figures/bystander";
import { draw } from "../../art/figures/figureNotation";
import { glow, gradientShape, mountainRange, stars, times } from "../../art/scenery/landscapePainting";
import { house, pine } from "../../art/scenery/props";
import { seededRandom } from "../../art/seededRandom";
import { line, scaled, verticalGradient } from "../../art/svg";

/**
 * Holds what differs between the versions of the picture; positions and shapes are the same for
 * each and stand in `wishingTree`.
 */
export interface Season {
  /**
   * Gradient stops for the full canvas, by position.
   */
  sky: Record<number, string>;
  /** Leaves behind and in front of the trunk. */
  behind: [leaf: string, light: string];
  before: [leaf: string, light: string];
  far: { color: string; haze: string };
  /**
   * `tree` is only a colour here: `wishingTree` puts a pine drawn in that colour in its place.
   */
  near: { color: string; haze: string; tree: string };
  /** SVG. Hangs in front of the leaves. */
  fruit?: string;
}

/** The grand prize appears here: `along` leaves it free. */
export const CROWN = { x: 360, y: 404, radius: 150 };

/** Clusters of leaves: x, y and scale. */
const BEHIND = [
  ...[
    [96, 470, 1.3],
    [216, 340, 1.5],
    [360, 270, 1.7],
    [510, 340, 1.5],
    [626, 470, 1.3],
  ],
  ...[
    [160, 560, 1],
    [566, 560, 1],
    [300, 400, 1.6],
    [430, 400, 1.6],
  ],
];
/**
 * Painted after the trunk, so these cover it. The order counts: later clusters overlap earlier
 * ones, and the random numbers are used up in this order.
 */
const BEFORE = [
  ...[
    [66, 520, 0.9],
    [160, 440, 1.05],
    [130, 600, 0.75],
    [256, 296, 0.95],
    [370, 226, 1.1],
    [478, 300, 0.95],
  ],
  ...[
    [566, 440, 1.05],
    [656, 522, 0.9],
    [596, 604, 0.75],
    [250, 590, 0.62],
    [478, 590, 0.62],
  ],
];

/**
 * One closed outline standing on y 872. The lines for the bark in `wishingTree` use the same
 * coordinates, so move both together.
 */
const TRUNK = `M318 872C332 820 326 760 300 700C276 660 236 620 180 600L196 580C250 596 292 620 316 652
  C322 600 296 536 224 452C300 504 338 552 346 600C352 560 358 520 360 440C366 520 376 560 384 602
  C396 556 424 514 502 450C444 536 414 590 410 648C440 616 486 596 540 586L550 606C494 622 450 660 430 704
  C412 750 408 820 432 872C400 862 350 862 318 872Z`;

/**
 * Drawn around 0, 0 and about 200 wide at scale 1. `along` spreads its objects up to 88 to each
 * side, which keeps them within the leaves.
 */
const leafCluster = ([leaf, light]: [string, string]) =>
  draw(`
    patch ${leaf} M-100 10C-112 -14 -92 -34 -72 -32C-66 -58 -30 -66 -12 -50C8 -72 46 -62 50 -40C78 -48 106 -26 98 2
      C92 24 60 30 40 22C20 36 -14 34 -28 24C-54 36 -90 32 -100 10Z
    patch ${light}/70 M-88 -6C-92 -20 -78 -28 -64 -24C-56 -48 -26 -54 -10 -40C10 -58 38 -50 42 -32C22 -34 10 -24 0 -26
      C-20 -28 -30 -14 -48 -16C-64 -18 -74 -2 -88 -6Z`);

/** Red paper with a wish. */
export const slip = (long: number, isPale = false) =>
  line("M0 -8V3", "#5A2A22", 1.6) +
  `<path d="M-6.5 2H6.5V${long}L0 ${long - 7}L-6.5 ${long}Z" fill="${isPale ? verticalGradient("#FF9A70", "#E0503A") : verticalGradient("#F0583E", "#B8261E")}"/>
    <path d="M0 8V${long - 14}" stroke="#FFD98A" stroke-width="2" stroke-dasharray="5 3"/>`;

/**
 * Centred on 0, 0, so that scaling and turning leave it in its place. The darker shape comes first
 * and shows as a rim of shade.
 */
const PERSIMMON = draw(`
  patch #B8401E M-15 1C-16 -11 -9 -15 0 -14C9 -15 16 -11 15 1C14 12 8 15 0 15C-8 15 -14 12 -15 1Z
  patch #F2702C M-14 0C-15 -11 -8 -14 0 -13C8 -14 14 -11 13 -1C12 8 6 11 -1 11C-8 11 -13 9 -14 0Z
  dot #FFC890/85 -6 -5 4 3
  patch #4E6A3C M0 -19L4 -14L12 -13L5 -9L0 -5L-5 -9L-12 -13L-4 -14Z`);

/**
 * Returns the parts of a picture 720 wide, from y -180 to 1460, as a flat list in painting order.
 */
export function wishingTree({ sky, behind, before, far, near, fruit }: Season) {
  // Created anew for each call, so the same season gives the same picture. An added, removed or
  // moved `random()` call changes everything that is placed after it.
  const random = seededRandom(9);
  /** Places objects on an arc across a cluster of leaves. `below` is the arc's distance below the cluster's centre. */
  const along = (
    [x, y, size]: number[],
    count: number,
    below: number,
    drawObject: () => string,
    spread = 10,
  ) =>
    times(count, (i) => {
      // Middle of the object's section, on a scale from -1 to 1: four objects get -0.75, -0.25,
      // 0.25 and 0.75, a single one gets 0.
      const at = ((i + 0.5) / count) * 2 - 1;
      const px = x + at * 88 * size + (random() - 0.5) * spread;
      // The arc sags in the middle: at size 1 and `below` 26, the middle lies 18 under the centre
      // and 0.75 lies about 8 under it, plus the random part.
      const py = y + (below - 18 * at * at) * size - 8 + random() * spread;
      // Drawn even if it is then left out, so that a change to `CROWN` doesn't shift the random
      // numbers of the other objects.
      const drawing = drawObject();
      const turn = (random() - 0.5) * 14;
      // Tests only the point where the object hangs; a long slip from above can still reach into
      // the circle.
      const isFree = Math.hypot(px - CROWN.x, py - CROWN.y) > CROWN.radius && px > 12 && px < 708;
      return isFree
        ? `<g transform="translate(${px.toFixed(0)} ${py.toFixed(0)}) rotate(${turn.toFixed(0)})">${drawing}</g>`
        : "";
    }).join("");
  // Between 38 and 82 long, and about 28 in 100 are pale.
  const paperSlip = () => slip(38 + random() * 44, random() < 0.28);
  const ripe = () => scaled(0, 0, 0.8 + random() * 0.4, fruit ?? "");
  // `slips` is the number for a cluster of size 1: 7 at size 1.3 gives 9.
  const leaves = (places: number[][], colors: [string, string], slips: number) =>
    places.map((place) => {
      const [x, y, size] = place;
      // The slips come before their own leaves, which cover the upper ends, but they hang over the
      // clusters painted earlier.
      return along(place, Math.round(slips * size), 26, paperSlip) + scaled(x, y, size, leafCluster(colors));
    });
  const bark =
    "M352 866C362 800 362 730 356 660M392 866C380 800 384 740 392 690M334 700C326 680 312 664 296 652";
  // From back to front: sky, mountains, ground, rear leaves, trunk, front leaves, fruit, people
  // and sparks. Moving an entry that uses `random` also changes the later ones.
  return [
    gradientShape("M0 -180H720V1460H0Z", sky),
    stars(720, 300, 60),
    glow(360, 760, 560, 260, "#FFE6B0/80"),
    mountainRange("40 220 380, 190 170 230, 560 200 260, 690 220 400", 860, far, 100),
    mountainRange("-20 230 240, 740 250 280", 880, { ...near, tree: pine(near.tree) }, 128),
    scaled(92, 858, 0.62, house({ levels: 3, width: 70, taper: 10, wall: "#A2452F", roof: "#3E3058" })),
    glow(92, 800, 90, 80, "#FFD080/40"),
    gradientShape("M0 866Q180 838 360 850T720 860V1460H0Z", {
      0: "#8A7A58",
      14: "#6A6A58",
      40: "#3E4A50",
      100: "#26303C",
    }),
    glow(360, 900, 330, 80, "#FFD890/75"),
    `<ellipse cx="360" cy="900" rx="252" ry="46" fill="${verticalGradient("#C8B898", "#7E7468")}"/>
      <ellipse cx="360" cy="893" rx="252" ry="44" fill="${verticalGradient("#EAD9B4", "#B8A484")}"/>
      <ellipse cx="360" cy="890" rx="176" ry="28" fill="${verticalGradient("#8A9A5A", "#6A7A46")}"/>`,
    leaves(BEHIND, behind, 7),
    glow(CROWN.x, CROWN.y, 420, 360, "#FFCF70/85"),
    `<path d="${TRUNK}" fill="${verticalGradient("#8A5A48", "#5A3434")}"/>`,
    line(bark, "#3A202866", 5),
    line("M322 868C338 820 336 750 312 700", "#D8A07899", 5),
    leaves(BEFORE, before, 10),
    fruit ? BEFORE.map((place) => along(place, Math.round(3.6 * place[2]), -4, ripe, 34)) : [],
    bystander({ style: "scholar", robe: "#3E7A92", sash: "#E8C84A" }, 522, 924, 0.6),
    bystander({ style: "buns", robe: "#C04A62", sash: "#E8C84A" }, 590, 930, 0.46),
    times(34, () => {
      // Sparks in the air, from x 60 to 660 and y 200 to 840.
      const [x, y, r] = [60 + random() * 600, 200 + random() * 640, 1.6 + random() * 2.6];
      const opacity = (0.45 + random() * 0.5).toFixed(2);
      return `<circle cx="${x.toFixed(0)}" cy="${y.toFixed(0)}" r="${r.toFixed(1)}" fill="#FFF0B0" opacity="${opacity}"/>`;
    }),
  ].flat();
}

export const SPRING: Season = {
  sky: { 0: "#2A2350", 32: "#5A3F78", 53: "#B8688A", 65: "#F5A87E", 74: "#FFD9A0" },
  behind: ["#2F5A58", "#3E7468"],
  before: ["#3F7A62", "#9CC070"],
  far: { color: "#A8708E", haze: "#FFCFA0" },
  near: { color: "#7A4E78", haze: "#E8A088", tree: "#4E3460" },
};

/**
 * Each front cluster gets 3.6 fruits times its size, rounded: 4 at 1.05 and 2 at 0.62, less those
 * that would hang in the crown.
 */
export const AUTUMN: Season = {
  sky: { 0: "#16324C", 32: "#2F6A7C", 53: "#8AB49A", 65: "#F0D08A", 74: "#FFE9B0" },
  behind: ["#8A4A2A", "#A8602E"],
  before: ["#C8742E", "#F6C65A"],
  far: { color: "#7FA89A", haze: "#FBE7B8" },
  near: { color: "#4E7C70", haze: "#D8C48A", tree: "#2E5A50" },
  fruit: PERSIMMON,
};
