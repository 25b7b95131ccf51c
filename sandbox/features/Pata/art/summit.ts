/*
 * Paints the top of the tower before the sun, as SVG markup for a background. The layers go from
 * far to near: sky, sun, mountains, two banks of clouds, cranes, a third bank, then the roof with
 * two clouds before it. The caller says how far the sky extends above y 0.
 */
import { CLOUD } from "../../../art/scenery/battleMap";
import { brackets, lamp, lattice, postAt, roof, solid } from "../../../art/scenery/buildingParts";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  sunbeams,
  times,
} from "../../../art/scenery/landscapePainting";
import { crane } from "../../../art/scenery/props";
import { seededRandom } from "../../../art/seededRandom";
import { disc, place, scaled } from "../../../art/svg";

/**
 * Shared by the sky's horizon and the mountains' haze, so that the mountains fade into the sky.
 */
const HAZE = "#FFE0B8";
/** Of the picture, which extends below the screen. */
const FOOT = 1320;

/** Clouds across the whole width, down to the foot of the picture. */
function billows(y: number, size: number, light: string, shade: string, seed: number) {
  // Each bank has a seed of its own, which keeps its outline the same on every drawing.
  const random = seededRandom(seed);
  // Heads are as wide as `size` on average. For 170 there are 6, about 1020 px from x -60, well
  // past the right edge at 720.
  const heads = times(Math.ceil(1000 / size), () => {
    const [width, height] = [size * (0.7 + 0.6 * random()), size * (0.24 + 0.3 * random())];
    // The control points lie 8% outside the head's width, which makes it bulge over its
    // neighbours.
    return `c${-0.08 * width} ${-height} ${1.08 * width} ${-height} ${width} ${(random() - 0.5) * 0.1 * size}`;
  });
  // The shade is reached about 0.6 of `size` below y: for 722 and 170, at 17% of the 598 px to the
  // foot.
  return gradientShape(`M-60 ${y}${heads.join("")}V${FOOT}H-60Z`, {
    0: light,
    [Math.round((60 * size) / (FOOT - y))]: shade,
  });
}

/** The tower's highest roof, above the clouds. The player stands on its ridge, before the sun. */
export const summit = (above: number) =>
  [
    gradientShape(`M0 ${-above}H720V${FOOT}H0Z`, {
      0: "#1F3A78",
      28: "#4A8AB6",
      46: "#C4DEC8",
      56: HAZE,
      66: "#F0B89C",
      100: "#A8A4CC",
    }),
    sunbeams(360, 420, 1100, 18, "#FFF4CC"),
    glow(360, 420, 360, 360, "#FFF6D2/95"),
    disc(360, 420, 164, 'fill="#FFFBEA"'),
    mountainRange(
      "60 170 190, 196 90 80, 566 110 100, 676 180 230",
      620,
      { color: "#6E96B4", haze: HAZE },
      31,
    ),
    billows(596, 80, "#FFEBC8", "#F6BE9C", 3),
    billows(640, 120, "#FFF3DE", "#E6A9A0", 5),
    scatter("560 300 0.7, 612 268 0.5, 586 246 0.38", crane),
    billows(722, 170, "#FFF9F0", "#C9A0BC", 8),
    place(360, 752, topStorey()),
    scatter("-230 806 1.5, 500 800 1.5", gradientShape(CLOUD, { 0: "#FFFFFF", 100: "#D8C0D8" })),
  ]
    .flat()
    .join("");

/** The middle of its eaves is at (0, 0). */
const topStorey = () =>
  [
    solid("M-190 20H190V180H-190Z", "#A83E30", "#7A2A26"),
    [-180, 112].map((x) => lattice(x, 40, 68, 90, 3, 4)).join(""),
    [-186, -104, 104, 186].map((x) => postAt(x, 180, 150, 18, "#D0503A")).join(""),
    scaled(0, 10, 1.9, brackets(104, 0, 12)),
    scaled(0, 0, 1.72, roof({ eaves: 186, ridge: 112, height: 76, lift: 36, color: "#33508A", tiles: 12 })),
    [-296, 296].map((x) => place(x, -48, lamp())).join(""),
  ].join("");
