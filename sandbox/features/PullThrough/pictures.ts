/*
 * Paints the scenes of a breakthrough: the storm, its eye, and the two outcomes. The bolt, the
 * thunderclouds and the floating stone are shared, and each scene is a list painted from back to
 * front, so the order of its entries matters. The records at the end frame the scenes at the sizes
 * for which their coordinates are written.
 */
import { draw } from "../../art/figures/figureNotation";
import { GOLDEN_COLORS, meditator } from "../../art/figures/meditator";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { backdrop, cloudSea, framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { COLOR, disc, line, paint, place, ring, scaled, verticalGradient } from "../../art/svg";

/**
 * Two strokes: the main zigzag, and a branch that leaves it at (8, 74).
 */
const BOLT = "M0 0L-18 60L8 74L-22 150L-6 158L-30 230M8 74L40 120L34 156";
/**
 * A soft glow, a wide violet line and a thin white core, in this order so that the core stays
 * visible.
 */
const bolt = glow(-6, 110, 70, 140, "#C8B8FF/45") + line(BOLT, "#A898F0", 7) + line(BOLT, "#FFFFFF", 2.5);

/**
 * A cloud every 70 units, at heights that repeat as 10, 28, 46. The extra one covers the right
 * edge: a width of 616 gives 9 + 1 clouds, the last at x = 630.
 */
const thunderclouds = (width: number) =>
  times(Math.ceil(width / 70) + 1, (i) => glow(i * 70, 10 + (i % 3) * 18, 110, 60, "#14122A/95")).join("");

/** Floats; its top is centred on (0, 0). */
const stone =
  draw(`patch #2E3050 M-120 0L-96 44L-58 62L-24 112L14 84L52 70L98 40L120 0Z
    patch #454A70 M-120 0L-96 44L-58 62L-24 112L-30 50L-50 0Z`) +
  `<ellipse rx="120" ry="24" fill="#8088B0"/><ellipse rx="92" ry="16" ${paint("none", COLOR.bronzeLight)}/>`;

/**
 * For the meditator after a failure; success uses `GOLDEN_COLORS`.
 */
const SCORCHED = { robe: "#56607A", sash: "#7A4A52", metal: "#9C9286", hair: "#33262F", trim: "#B8B4C4" };

/** The ring connects the eight meridian points that come before a breakthrough. */
const storm = () => [
  gradientShape("M0 0H616V560H0Z", { 0: "#1A1838", 55: "#3F4478", 100: "#8C88B0" }),
  scaled(52, 20, 0.8, bolt),
  scaled(590, 10, 0.65, bolt),
  thunderclouds(616),
  mountainRange("20 190 220, 600 200 250", 560, { color: "#33385E", haze: "#7A78A4" }, 19),
  glow(308, 300, 230, 230, "#9FDCFF/45"),
  disc(308, 310, 204, `${paint("none", "#C8DCFF", 3)} stroke-opacity=".5"`),
  cloudSea(616, 480, 560, "#B8B4D4"),
  place(308, 430, stone),
];

/** Of the storm, above the floating stone. */
const eye = () => [
  gradientShape("M0 0H720V1600H0Z", { 0: "#0E0C22", 40: "#2E2A5E", 72: "#5A5690", 100: "#9A94BC" }),
  glow(360, 330, 330, 120, "#C8B8FF/75"),
  ...times(5, (turn) =>
    times(14, (i) => {
      // 14 clouds make a full circle, and each ring is turned by 3% of a circle against the one
      // before it, which suggests a spiral. The radius grows from 170 to 490.
      const [angle, far] = [(i / 14 + turn * 0.03) * 2 * Math.PI, 170 + 80 * turn];
      // One colour for each of the five rings, darker towards the outside. More rings need more
      // colours here.
      const color = ["#6A62B0/80", "#484088/85", "#302A64/90", "#201C48/90", "#14122A/90"][turn];
      // The factor 0.34 flattens the circles into ellipses, as if seen from below, and each
      // further ring sits 16 higher.
      return glow(
        360 + far * Math.cos(angle),
        330 - 16 * turn + 0.34 * far * Math.sin(angle),
        130,
        52,
        color,
      );
    }).join(""),
  ),
  mountainRange("30 240 380, 300 200 170, 690 260 440", 1480, { color: "#33385E", haze: "#8480B0" }, 23),
  glow(360, 800, 340, 340, "#9FDCFF/40"),
  scatter("84 1020 0.36, 640 860 0.28, 600 1150 0.2, 130 740 0.16", stone),
  scaled(360, 940, 1.6, stone),
  cloudSea(720, 1360, 1600, "#A8A4C8"),
];

/**
 * Both outcomes share the mountains, clouds and stone, so only the light, the colours and the
 * figure differ. The meditator is joined to the stone before scaling and keeps his seat on it.
 */
const outcome = (isClear: boolean) => [
  gradientShape(
    "M0 0H548V260H0Z",
    isClear ? { 0: "#5A6AA8", 55: "#F0B0A0", 100: "#FFE2A8" } : { 0: "#1A1838", 100: "#6A6894" },
  ),
  isClear
    ? glow(274, 110, 220, 150, "#FFF6D0/90")
    : scaled(110, 10, 0.7, bolt) + scaled(460, 0, 0.55, bolt) + thunderclouds(548),
  mountainRange(
    "20 170 150, 530 180 170",
    270,
    isClear ? { color: "#A87C92", haze: "#FFE2A8" } : { color: "#33385E", haze: "#6A6894" },
    19,
  ),
  cloudSea(548, 200, 260, isClear ? "#FFF0D4" : "#A8A4C8"),
  scaled(274, 186, 0.72, stone + place(0, 6, meditator(isClear ? GOLDEN_COLORS : SCORCHED))),
];

/**
 * The bolt reaches from -30 to 40 and down to 230, so the shift by (80, 30) leaves room for its
 * glow.
 */
export const pictures: Record<string, SvgPicture> = {
  pullMark_off: sharpPicture(112, 112, () => ring(56, 56, 40, verticalGradient("#4A5078", "#20223F"))),
  pullMark_on: sharpPicture(
    112,
    112,
    () => glow(56, 56, 56, 56, "#FFE19A/95") + ring(56, 56, 40, verticalGradient("#F8B04A", "#C8502A")),
  ),
  pullBolt: sharpPicture(160, 280, () => place(80, 30, bolt)),
};

/**
 * The backdrop's two colours repeat the top of the sky and the sea of clouds in `eye`; change them
 * together.
 */
export const files: Record<string, SvgPicture> = {
  "Bg/pullThrough_storm.png": framed(616, 560, storm),
  "Bg/pullThrough_eye.jpg": backdrop("#0E0C22", "#A8A4C8", eye),
  "Bg/pullThrough_won.png": framed(548, 260, () => outcome(true)),
  "Bg/pullThrough_lost.png": framed(548, 260, () => outcome(false)),
};
