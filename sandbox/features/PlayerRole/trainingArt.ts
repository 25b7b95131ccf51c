/*
 * Draws the parts of the training picture as SVG text: a niche, a flame, a sitting figure, a point
 * and a pill-shaped plate. Small functions join shapes into strings, and `trainingPictures` gives
 * them sizes that must fit the coordinates used inside.
 */
import { meditator } from "../../art/figures/meditator";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { glow, gradientShape, stars } from "../../art/scenery/landscapePainting";
import { box, COLOR, disc, line, paint, place, scaled, verticalGradient } from "../../art/svg";

/** Outline of the niche behind the flame. */
const arch = (inset: number) =>
  `M${inset} 78A${78 - inset} ${78 - inset} 0 0 1 ${156 - inset} 78V${364 - inset / 2}Q${156 - inset} ${376 - inset} ${144 - inset / 2} ${376 - inset}H${12 + inset / 2}Q${inset} ${376 - inset} ${inset} ${364 - inset / 2}Z`;

/**
 * Painted from back to front. The inset of 1.5 is half the width of the ink outline, which
 * therefore just fits into 156 by 376.
 */
const niche = () =>
  [
    gradientShape(arch(1.5), { 0: "#14222E", 60: "#22485A", 100: "#2F6172" }),
    place(24, 40, stars(108, 130, 14)),
    glow(78, 226, 72, 96, "#FF9A4A/40"),
    '<ellipse cx="78" cy="260" rx="56" ry="11" fill="#0E1A24" opacity=".55"/>',
    `<path d="${arch(1.5)}" ${paint("none", COLOR.ink, 3)}/>`,
    `<path d="${arch(8)}" ${paint("none", COLOR.bronze, 2)}/>`,
  ].join("");

/**
 * One outline in three sizes, largest first so that the brighter ones stay visible. Its origin is
 * the middle of the foot, so scaling keeps all three on the same base.
 */
const flame = () =>
  [
    ["#F0603A", "#D8402A", 1],
    ["#FFB650", "#F78A2E", 0.72],
    ["#FFF8D0", "#FFE58A", 0.44],
  ]
    .map(([top, bottom, size]) => {
      const d =
        "M0 0C-40 0 -57 -34 -56 -72C-55 -110 -40 -124 -40 -170C-30 -160 -24 -150 -22 -140C-24 -196 -8 -232 2 -278C10 -230 30 -204 28 -150C34 -158 38 -170 40 -184C46 -140 57 -112 56 -72C55 -32 38 0 0 0Z";
      return `<path d="${d}" transform="translate(58 279) scale(${size})" fill="${verticalGradient(`${top}`, `${bottom}`)}"/>`;
    })
    .join("");

/**
 * The dark box lies 3 lower and shows as a rim: 3 + 39 gives the picture's height of 42.
 */
const pill = () =>
  place(0, 3, box(128, 39, 1, 18, paint(COLOR.jadeDark))) +
  box(128, 38, 1, 18, paint(verticalGradient("#4FB09C", "#277A6D"))) +
  line("M18 6H110", "#8FE3C8", 1.5);

export const trainingPictures: Record<string, SvgPicture> = {
  trainNiche: sharpPicture(156, 376, niche),
  trainFlame: sharpPicture(116, 280, flame),
  trainSitter: sharpPicture(104, 104, () => scaled(52, 100, 0.54, meditator())),
  trainPoint: sharpPicture(14, 14, () =>
    disc(7, 7, 5.5, paint(verticalGradient("#FFFBE6", COLOR.bronze), COLOR.ink, 1.5)),
  ),
  trainPill: sharpPicture(128, 42, pill),
};
