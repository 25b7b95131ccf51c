/*
 * Paints the backgrounds of six windows: a stable, a bright and a raided cave, a player's own and
 * a paying gate, and a contested cave. The exported pictures all go through scene, which sets the
 * size and moves the layers inside the frame. Layers are painted in array order, so what stands
 * behind must come first: in the stable, the bystander precedes the manger that hides his legs.
 * The caves share one builder and the gates another, so variants differ by height, tablets and,
 * for caves, colours and light.
 */
import { bystander } from "../../art/figures/bystander";
import { draw } from "../../art/figures/figureNotation";
import type { SvgPicture } from "../../art/SvgPicture";
import { flat, groundShadow, solid, stroke } from "../../art/scenery/buildingParts";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { crane, lantern, pine, stone } from "../../art/scenery/props";
import { popupScene } from "../../art/scenery/signboard";
import { seededRandom } from "../../art/seededRandom";
import { box, COLOR, paint, place, scaled, verticalGradient } from "../../art/svg";
import { grotto, pedestalRock } from "./caveArt";
import { gate, keeper } from "./gateArt";

/** Without the 5 px on each side that the frame's edge covers. */
const WIDTH = 596;
/**
 * 298. Mirrored pairs are placed at x and WIDTH - x, such as the steles at 98 and 498.
 */
const MIDDLE = WIDTH / 2;
/**
 * Heights leave out the frame's edge, as WIDTH does: 736 gives a picture 746 high. The layers are
 * moved by 5 px, so a background must reach from -5 to WIDTH + 5 and down to height + 5, or a bare
 * strip remains at the edge. The stable's floor therefore ends at 741.
 */
const scene = (height: number, layers: () => (string | string[])[]) =>
  popupScene(height + 10, () => [place(5, 5, ...layers().flat())]);

/**
 * Scatters loose stalks between two heights, as short lines with a slight slope.
 */
function straw(from: number, to: number, count: number) {
  // The generator starts anew with the same seed on each call, so the straw looks the same
  // whenever the picture is drawn.
  const random = seededRandom(31);
  const stalks = times(count, () => {
    // The order of the random calls matters: x, y, length, slope. One more call in between would
    // move the stalks that follow.
    const [x, y] = [random() * WIDTH, from + random() * (to - from)];
    // A stalk runs 16 to 38 px to the right and up to 8 px up or down. With 0.5 for all four
    // numbers and the stable's range of 360 to 730, the result is "M298 545l27 0".
    return `M${x.toFixed(0)} ${y.toFixed(0)}l${(16 + random() * 22).toFixed(0)} ${(random() * 16 - 8).toFixed(0)}`;
  });
  // One path for all stalks, so that crossings don't become denser: the opacity of 0.6 applies to
  // the path's stroke as a whole.
  return stroke(stalks.join(""), "#FFE9A8", 3, 0.6);
}

/**
 * The origin is the middle of the bale's foot. At (516, 398) and scale 0.94, it stands just above
 * the manger's rim at 402 and reaches up to about 327. The two cords bend at y -56, where the
 * front meets the top, so they must change together with that edge.
 */
const HAY = draw(`
  dot ink/30 0 2 70 9
  shape #E8BE5A M-60 0L-62 -56L58 -56L62 0Z
  shape #F6D880 M-62 -56L-44 -76L70 -76L58 -56Z
  line #B8862E 3 M-46 -46L-30 -42M-20 -40L2 -44M14 -46L38 -42M-50 -24L-28 -20M-12 -22L12 -18M26 -24L50 -20M-40 -66L-20 -64M8 -68L36 -64
  line #A8503A 6 M-26 -56L-28 0M26 -56L28 0M-26 -56L-10 -76M26 -56L40 -76`);

/**
 * The same path three times, each narrower: 30 px of ink below 23 px of wood leave an outline of
 * 3.5 px on each side, and a light grain runs along the middle. Beams that meet must be in one
 * call, as the stable's posts and crossbeam are; separate calls would draw an outline across the
 * joint.
 */
const timber = (d: string) =>
  stroke(d, COLOR.ink, 30) + stroke(d, "#7A5A50", 23) + stroke(d, "#A8806A", 5, 0.6);

/** At dawn. The mounts' cells lie on the manger, and what they may find on a saddle blanket. */
export const stable: SvgPicture = scene(736, () => [
  gradientShape(`M-5 -5H${WIDTH + 5}V360H-5Z`, { 0: "#33303E", 100: "#6A5450" }),
  stroke(times(12, (i) => `M${i * 54} 0V360`).join(""), "#1E1C28", 3, 0.5),
  gradientShape("M92 40H504V360H92Z", { 0: "#4F86B0", 50: "#F6C4B0", 85: "#FFF0CC" }),
  glow(MIDDLE, 270, 220, 130, "#FFFBE4"),
  scatter("236 190 0.5, 272 172 0.4", crane),
  ...mountainRange(
    "150 150 150, 440 170 170, 290 120 70",
    340,
    { color: "#8AA0BC", haze: "#FFE6CC", tree: pine("#5E7896") },
    21,
  ),
  timber("M92 44V372M504 44V372M-10 36H606"),
  gradientShape(`M-5 352Q${MIDDLE} 336 ${WIDTH + 5} 352V741H-5Z`, {
    0: "#F0CE7C",
    40: "#C8964A",
    100: "#8A5E34",
  }),
  straw(360, 730, 130),
  flat("M130 350H466L560 420H36Z", "#FFF8D8", 0.4),
  scaled(46, 60, 1, lantern) + scaled(550, 60, 1, lantern),
  scaled(516, 398, 0.94, HAY),
  groundShadow(140, 16, 0.32, MIDDLE, 378),
  bystander({ style: "shaven", robe: "#4A6A9A", sash: "#E0A94A" }, 78, 416, 0.8, true),
  solid("M8 410H588L572 534H24Z", "#A8764E", "#6A4430", 4),
  solid("M4 402H592V420H4Z", "#D8A878", "#A8764E", 3.5),
  stroke("M14 452H582M18 492H578", "#4A2E24", 3, 0.5),
  solid("M36 548H560L572 640H24Z", "#4A86A0", "#2A566E", 3.5),
  stroke("M44 558H552L562 630H34Z", "#F0C878", 3),
  stroke(times(22, (i) => `M${34 + i * 25} 642v9`).join(""), "#F0C878", 4),
  stroke("M190 30V58M406 30V58", COLOR.bronzeDark, 4),
  place(140, 54, box(316, 82, 1.5, 10, paint(verticalGradient("#FFF0CC", "#E8C890"), COLOR.ink, 3))),
]);

/** A stone tablet for text, overgrown at its corners. */
const tablet = (y: number, height: number) =>
  place(
    24,
    y,
    solid(
      `M10 3L200 0L372 4L540 1L547 16L545 ${height - 14}L534 ${height}L300 ${height - 3}L14 ${height}L2 ${height - 12}L1 14Z`,
      "#F2F6E4",
      "#BCD0C2",
      3,
    ),
    stroke(`M14 ${height - 7}H530`, "#7FA09A", 4, 0.5),
    flat(
      `M2 ${height - 34}Q16 ${height - 30} 18 ${height - 14}Q34 ${height - 14} 40 ${height - 1}L14 ${height}L2 ${height - 12}Z`,
      "#6FB070",
    ),
    flat("M500 1Q508 12 522 10Q530 24 546 26L547 16L540 1Z", "#6FB070"),
  );

/**
 * The light and air come after the grotto but before the ground, so they tint the rock walls and
 * not the path, pedestal or tablets. They aren't given the height, so a backdrop in them has to
 * match it: 721 for the raided cave's 716. The ground ends at height + 9, which keeps its lower
 * outline out of the picture. Tablets are given as top and height: 386 and 116 end at 502, 2 px
 * above the next one at 504.
 */
const cave = (
  height: number,
  tablets: [y: number, height: number][],
  light: string,
  [top, foot]: [string, string],
  air: () => string[],
) =>
  scene(height, () => [
    place(-62, -90, grotto()),
    ...air(),
    solid(`M104 330H492L548 420L582 ${height + 9}H14L48 420Z`, top, foot, 4),
    stroke(
      `M60 500L40 590L58 ${height}M536 500L556 600L540 ${height}M190 604L210 660L196 ${height}M420 604L396 650L410 ${height}`,
      COLOR.ink,
      4,
      0.25,
    ),
    scaled(MIDDLE, 306, 1.5, pedestalRock(light, 6)),
    ...tablets.map(([y, tall]) => tablet(y, tall)),
  ]);

/** Where the player collects. */
export const brightCave = cave(
  812,
  [
    [386, 116],
    [504, 96],
  ],
  "#FFE08A",
  ["#7FA8A6", "#2E6474"],
  () => [
    gradientShape(`M-5 -5H${WIDTH + 5}V420H-5Z`, { 0: "#FFF0B0/50", 100: "#FFF0B0/0" }),
    glow(MIDDLE, 180, 260, 210, "#FFF6C8/90"),
  ],
);

/**
 * The origin lies on the rod, 40 px above its lower end. At (50, 300), the flame therefore burns
 * between y 198 and 256. The glow comes first, so that it stays behind the rod and the bowl.
 */
const TORCH = draw(`
  glow #FF8A3A/90 0 -60 90 90
  rod wood 8 M0 40L0 -34
  shape bronze M-14 -44L14 -44L9 -28L-9 -28Z
  shape #F2603A M0 -102C26 -76 24 -54 12 -44L-12 -44C-24 -54 -22 -76 -8 -84C-8 -92 -4 -98 0 -102Z
  patch #FFE08A M1 -80C12 -66 10 -52 5 -45L-6 -45C-12 -54 -8 -66 1 -80Z`);

/** Seen by a robber at night, from between the rocks. */
export const raidedCave = cave(
  716,
  [
    [386, 116],
    [504, 96],
  ],
  "#FFB070",
  ["#7A6E92", "#2E2448"],
  () => [
    gradientShape(`M-5 -5H${WIDTH + 5}V721H-5Z`, { 0: "#1E1440/85", 45: "#3E1E50/60", 100: "#2A1230/85" }),
    glow(MIDDLE, 220, 230, 200, "#FFB27A/70"),
    flat("M-5 -5H150L112 60L126 130L74 190L92 270L40 330L60 420L-5 470Z", "#1A1230"),
    flat("M601 -5H440L486 56L470 120L524 186L508 262L560 330L540 420L601 470Z", "#1A1230"),
    stroke(
      "M150 0L112 60L126 130L74 190L92 270L40 330M440 0L486 56L470 120L524 186L508 262L560 330",
      "#E0785A",
      4,
      0.6,
    ),
    scaled(50, 300, 1, TORCH) + scaled(546, 300, 1, TORCH),
  ],
);

/** The gate of a yard, where its keeper collects the fee. */
const gateway = (height: number, tablets: [y: number, height: number][]) =>
  scene(height, () => [
    place(-62, -90, grotto()),
    gradientShape(`M-5 300Q${MIDDLE} 276 ${WIDTH + 5} 300V${height + 5}H-5Z`, {
      0: "#B8DCB0",
      25: "#6FA8A0",
      100: "#24506A",
    }),
    glow(392, 200, 250, 190, "#F6FFE0/70"),
    flat(`M310 326H474L540 ${height + 5}H120Z`, "#F2FFE0", 0.22),
    scaled(392, 332, 1.3, gate()),
    scaled(84, 346, 1.3, keeper()),
    ...tablets.map(([y, tall]) => tablet(y, tall)),
  ]);

/** Its owner sets the fee there. */
export const ownGate = gateway(718, [
  [364, 140],
  [518, 84],
]);

/** Guests are asked for it there. */
export const payingGate = gateway(780, [
  [364, 112],
  [486, 146],
]);

/**
 * Drawn from its upper left corner, then moved by half its width and its full height, so that the
 * origin is the middle of its foot. One point, such as (98, 318), thus serves for both the stele
 * and its shadow.
 */
const STELE = place(
  -80,
  -206,
  solid("M8 206L14 40Q22 4 80 2Q138 4 146 40L152 206Z", "#DCEAD8", "#7FA09A", 4),
  solid("M22 196L27 48Q34 18 80 16Q126 18 133 48L138 196Z", "#5A8490", "#2E5468", 3),
  flat("M8 206L10 170Q28 176 32 190Q48 188 56 206ZM152 206L150 180Q132 184 126 206Z", "#6FB070"),
);

/** Two mounts' owners have fought for the flame on its rock. */
export const contestedCave = scene(510, () => [
  place(-62, -130, grotto()),
  gradientShape(`M-5 300Q${MIDDLE} 276 ${WIDTH + 5} 300V515H-5Z`, {
    0: "#9FD8C0",
    40: "#4F98A0",
    100: "#1F4A66",
  }),
  glow(MIDDLE, 190, 170, 190, "#D8FFB8/85"),
  stroke(
    `M${MIDDLE - 120} 398H${MIDDLE + 130}M${MIDDLE - 70} 410H${MIDDLE + 90}M${MIDDLE - 150} 386h60M${MIDDLE + 100} 384h60`,
    "#C8FFF0",
    4,
    0.6,
  ),
  scaled(MIDDLE, 264, 0.96, pedestalRock("#D0FF9A", 6)),
  groundShadow(84, 12, 0.35, 98, 318) + groundShadow(84, 12, 0.35, WIDTH - 98, 318),
  place(98, 318, STELE) + place(WIDTH - 98, 318, STELE),
  scatter("24 470 1.3, 560 476 1.4, 76 494 0.8, 510 494 0.9", stone),
]);
