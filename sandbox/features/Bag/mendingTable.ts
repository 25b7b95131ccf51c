/*
 * Paints a workbench with a nearly mended plate, loose shards and a pot of gold with a brush.
 * Plate, shard and tools are each drawn once around their own origin, and the scene then moves
 * them into place and shrinks all but the plate. Their shadows are part of the drawings and travel
 * with them. On the plate, 16 copies of a motif, each turned 22.5 degrees further, close the ring
 * at 360 degrees.
 */
import { draw } from "../../art/figures/figureNotation";
import { glow, gradientShape, times } from "../../art/scenery/landscapePainting";
import { sceneAround, sceneBand } from "../../art/scenery/signboard";
import { COLOR, disc, line, paint, place, scaled, verticalGradient } from "../../art/svg";

/** Porcelain whose cracks are filled with gold. One piece is still missing. */
const plate = [
  draw("dot ink/30 8 16 158 156"),
  disc(0, 0, 152, paint(verticalGradient("#FFFFFF", "#C8DCE0"), COLOR.ink, 4)),
  disc(0, 0, 140, paint("none", "#3A78B0", 5)),
  times(
    16,
    (i) =>
      `<g transform="rotate(${22.5 * i})">${draw("line #3A78B0 4 M-16 -118Q-8 -134 0 -118Q8 -104 16 -118\ndot #3A78B0 0 -128 3")}</g>`,
  ).join(""),
  disc(0, 0, 96, paint(verticalGradient("#DCEEF0", "#FFFFFF"), "#3A78B0", 3)),
  draw(`
    rod #FFD45A 5 M-60 -139L-34 -92L-52 -50L0 0M148 -34L98 -30L60 6L0 0M58 140L40 92L52 50L0 0M98 -30L76 -92L104 -110M40 92L-20 104L-34 148
    shape #7A4A34 M-151 14L-104 8L-84 38L-92 74L-126 84Q-148 52 -151 14Z
    line #FFD45A 5 M-151 14L-104 8L-84 38L-92 74L-126 84`),
].join("");

/**
 * Used three times, at scales 0.62, 0.7 and 0.5. The shadow comes first, so that the shard covers
 * most of it.
 */
const shard = draw(`
  patch ink/30 M-28 -12L18 -20L40 8L34 42L0 50Q-22 24 -28 -12Z
  shape #FFFFFF>#C8DCE0 M-32 -18L14 -26L36 2L30 36L-4 46Q-26 18 -32 -18Z
  line #3A78B0 4 M-20 -14Q-14 14 6 34`);

const goldAndBrush = draw(`
  dot ink/30 4 8 44 42
  oval #4A6A72 0 0 40
  oval #FFE27A>#E09A2C 0 0 28
  dot white/70 -8 -10 9 5
  rod #8A4A30 7 M74 -44L22 -8
  shape #3A2A2C M26 -16L30 -4L4 8Z`);

/**
 * Listed from back to front. The plate, with radius 152 around x = 376, begins at x = 224 and
 * leaves the left side to the tools and shards.
 */
export const mendingTable = sceneAround(570, () => [
  sceneBand(599, { 0: "#E8B878", 100: "#B87C48" }),
  line(times(5, (i) => `M-29 ${60 + i * 118}H577`).join(""), "#8E5A34", 2.5),
  gradientShape("M-10 -57H558V310H-10Z", { 0: "#9CCFB8", 100: "#5FA08C" }),
  line("M2 -57V298H546V-57", "#E8F4DC", 3),
  `<path d="M-29 -57H120L-29 190ZM200 -57H330L60 310H-29V300Z" fill="#FFFBD8" fill-opacity=".28"/>`,
  glow(376, 140, 230, 200, "#FFFBE0/70"),
  place(376, 138, plate),
  scaled(60, 42, 0.9, goldAndBrush),
  scaled(176, 68, 0.62, shard),
  scaled(34, 268, 0.7, shard),
  scaled(196, 262, 0.5, shard),
]);
