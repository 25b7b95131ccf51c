/*
 * Builds the scene of an open gift box: the quilted inside of the lid above, the front with its
 * panel below. The layers are painted in list order, so the glow lies over the quilting and the
 * clasp over the seam between lid and box. Rays and glow are centred on x = 274, half of the 548
 * across which the side post is mirrored.
 */
import { draw } from "../../art/figures/figureNotation";
import { clipped } from "../../art/portraits";
import { glow, scatter, sunbeams, times } from "../../art/scenery/landscapePainting";
import { sceneAround, sceneBand } from "../../art/scenery/signboard";
import { line, mirrored } from "../../art/svg";

/**
 * The lines start from x = -260 to 532 in steps of 44, far enough to the left for the slanted ones
 * to reach the whole lid. Clipping to the lid removes the rest.
 */
const quilting = times(19, (i) => `M${-260 + i * 44} 26l236 236M${-260 + i * 44} 262l236 -236`).join("");
/**
 * Drawn around the origin, so that scatter can move and scale it.
 */
const sparkle = draw("patch #FFF6C8 M0 -14Q2 -2 14 0Q2 2 0 14Q-2 2 -14 0Q-2 -2 0 -14Z");

/** It is open. What is chosen or described is shown on its front. */
export const giftBox = sceneAround(572, () => [
  sceneBand(601, { 0: "#17564E", 55: "#2E8F7C", 100: "#1E6A5C" }),
  sunbeams(274, 120, 560, 18, "#BFF0CC"),
  draw(`
    patch #0E3A34/50 M-20 460L568 460L592 494L-44 494Z
    solid #C8402C M14 -46L534 -46L566 26L-18 26Z
    patch #FFE6A8 M34 -34L514 -34L540 20L8 20Z
    line #DCA860 3 M44 -24L504 -24L522 10L26 10Z
    shape #FFE9B0>#F0C478 M-18 22L566 22L556 268L-8 268Z`),
  clipped('<path d="M-16 24H564L554 266H-6Z"/>', line(quilting, "#DCA860", 2)),
  glow(274, 140, 310, 150, "#FFFFFF/80"),
  draw(`
    patch #8A4A1E/35 M-16 24L564 24L563 40L-15 40Z
    solid #D5452D M-24 262L572 262L560 476L-12 476Z
    shape #F6CE6A M-26 256L574 256L573 276L-25 276Z
    shape #FFF8E4>#F4DFB4 M20 298L528 298L526 462L22 462Z`),
  mirrored(548, draw("shape #F6CE6A M-16 276L8 276L12 475L-6 475Z")),
  draw(`
    shape #E8A83A M180 246L150 268L180 290L206 282L206 254ZM368 246L398 268L368 290L342 282L342 254Z
    shape #FFE08A>#E0A040 M190 244L358 244L358 292L190 292Z`),
  scatter("-4 -20 1, 556 -30 0.8, -12 520 0.9, 566 540 1.1, 20 566 0.6, 530 498 0.6", sparkle),
]);
