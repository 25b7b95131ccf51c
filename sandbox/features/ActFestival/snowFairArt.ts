/**
 * Background of the winter festival. It extends above and below the designed screen of 720 x 1280, for tall phones. The
 * screen adds the stalls and moving snow.
 */

import { bystander } from "../../art/figures/bystander";
import { draw } from "../../art/figures/figureNotation";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../art/scenery/landscapePainting";
import { house, lanternPost, pine } from "../../art/scenery/props";
import { seededRandom } from "../../art/seededRandom";
import { line, scaled } from "../../art/svg";

/**
 * The outline runs down the left edge to y = 1500, across to x = 720 and back up the right edge.
 * It is 36 wide at the horizon (352 to 388) and 360 wide at the bottom, which gives the depth. The
 * white `line` in `snowfair` repeats the left edge, so change both together.
 */
const WAY = `M352 512C330 560 470 600 452 668C436 736 262 760 280 846C298 936 470 940 452 1040C436 1130 330 1180 360 1500
  L720 1500C640 1240 640 1130 640 1040C640 900 392 900 378 840C368 790 548 750 548 668C548 600 384 570 388 512Z`;

/**
 * Each entry is x, y and scale, from the nearest print (1.16 at y = 1432) to the farthest (0.16 at
 * y = 560). The prints have to follow the bends of `WAY`, and their scale must shrink with y to
 * keep the perspective.
 */
const STEPS =
  "494 1432 1.16, 446 1384 1.12, 506 1336 1.08, 452 1288 1.04, 440 1236 1, 500 1214 1, 470 1160 0.94, 530 1134 0.94, 500 1082 0.86, 548 1050 0.84, 506 1004 0.8, 528 966 0.74, 462 934 0.7, 458 902 0.64, 386 880 0.6, 378 850 0.54, 322 824 0.52, 352 792 0.48, 376 772 0.44, 428 750 0.42, 446 726 0.38, 492 706 0.36, 488 680 0.34, 512 654 0.3, 482 634 0.28, 466 612 0.24, 430 594 0.22, 412 574 0.18, 384 560 0.16";
const footprint = draw("patch #8FA6C4/55 M-7 8C-10 -2 -8 -12 0 -12C8 -12 10 -2 7 8C3 12 -3 12 -7 8Z");

/**
 * `width` is half of the drift's real width, and the crest reaches only about 0.79 of `height`,
 * because both are control points of the curve. So `drift(120, 700, 190, 46)` spans x = -70 to 310
 * and rises about 36. The last colour fades out, so that the base shows no edge against the
 * ground.
 */
const drift = (x: number, y: number, width: number, height: number) =>
  gradientShape(
    `M${x - width} ${y}C${x - width * 0.6} ${y - height} ${x + width * 0.4} ${y - height * 1.1} ${x + width} ${y}Z`,
    { 0: "#FFFFFF", 40: "#DCE8F2", 100: "#B8CCE0/0" },
  );

const SNOWY = pine("#3E6672", "#F2F7FA");

export function snowfair() {
  // The fixed seed puts the flakes in the same places with every drawing. Each flake takes three
  // numbers in the order x, y, radius, so one more call in between would move all later flakes.
  const random = seededRandom(64);
  const flakes = times(90, () => {
    // Flakes cover just the designed screen, with radii from 1.2 to 3.8.
    const [x, y, r] = [random() * 720, random() * 1280, 1.2 + random() * 2.6];
    return `<circle cx="${x.toFixed(0)}" cy="${y.toFixed(0)}" r="${r.toFixed(1)}"/>`;
  });
  // The order is that of painting, from the sky to the flakes in front. Houses come before the
  // snowy ground, which covers their feet, and the way comes after the drifts, so that none lies
  // across it.
  return [
    gradientShape("M0 -180H720V1280H0Z", {
      0: "#26365E",
      12: "#26365E",
      34: "#6A7CA8",
      44: "#C9B4C0",
      49: "#FFDCB8",
    }),
    stars(720, 260, 40),
    glow(360, 420, 420, 240, "#FFE6C0/70"),
    mountainRange(
      "40 220 290, 200 180 190, 540 210 210, 690 230 320",
      520,
      { color: "#8EA2C4", haze: "#E8D8D8" },
      44,
    ),
    glow(360, 500, 460, 70, "#FFE6C4/70"),
    mountainRange("-14 240 180, 736 250 200", 540, { color: "#6E88AE", haze: "#C4CCDC", tree: SNOWY }, 71),
    scaled(362, 520, 0.94, house({ levels: 3, width: 88, taper: 12, wall: "#B4432E", roof: "#DCE6F0" })),
    glow(362, 470, 120, 90, "#FFC060/50"),
    scaled(196, 522, 0.5, house({ levels: 1, width: 90, taper: 10, wall: "#A2452F", roof: "#E4ECF4" })),
    scaled(546, 522, 0.54, house({ levels: 2, width: 70, taper: 12, wall: "#A2452F", roof: "#E4ECF4" })),
    scatter("264 526 0.34, 466 526 0.36, 96 534 0.44, 640 532 0.46", SNOWY),
    gradientShape("M0 512Q200 500 360 512T720 508V1500H0Z", {
      0: "#F4F2F4",
      16: "#DCE6F2",
      60: "#B4C8E0",
      100: "#8CA6C8",
    }),
    drift(120, 700, 190, 46),
    drift(640, 800, 180, 50),
    drift(60, 960, 190, 60),
    drift(690, 1100, 190, 64),
    gradientShape(WAY, { 0: "#F8EEE4", 30: "#E0DCE4", 100: "#A4B4D0" }),
    line(
      "M352 512C330 560 470 600 452 668C436 736 262 760 280 846C298 936 470 940 452 1040C436 1130 330 1180 360 1500",
      "#FFFFFF99",
      5,
    ),
    scatter(STEPS, footprint),
    scatter("330 566 0.2, 566 640 0.3, 262 790 0.4, 668 960 0.6", lanternPost),
    scaled(690, 730, 0.9, SNOWY),
    scaled(26, 760, 0.86, SNOWY),
    scaled(700, 1130, 1.2, SNOWY),
    // Only visible on tall screens.
    drift(130, 1440, 260, 70),
    scaled(210, 1520, 1, SNOWY) + scaled(84, 1556, 1.3, SNOWY) + scaled(690, 1580, 1.3, SNOWY),
    `<g fill="#FFFFFF" fill-opacity=".8">${flakes.join("")}</g>`,
  ].flat();
}

/**
 * They are kept apart from the background's layers. Their scales of 0.26 and 0.3 fit the
 * footprints at that height (0.28 at y = 634, 0.3 at y = 654). The second stands lower and is
 * painted later, hence in front.
 */
export const wanderers = () =>
  bystander({ style: "buns", robe: "#C8402E", sash: "#FFE19A" }, 420, 640, 0.26, true) +
  bystander({ style: "scholar", robe: "#4A6A9A", sash: "#F0C05A" }, 450, 642, 0.3, true);
