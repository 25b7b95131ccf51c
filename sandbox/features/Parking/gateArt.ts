/*
 * Draws a stone gate overgrown with vines, and the old keeper who stands by it with his jar, both
 * as SVG markup. Small parts are prepared as strings and then placed several times, from back to
 * front. The vines' leaves vary by seeded random numbers, so the gate looks the same each time it
 * is drawn.
 */
import { bystander } from "../../art/figures/bystander";
import { figureMarkup } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { mount } from "../../art/figures/mounts";
import { ellipse, flat, groundShadow, solid, stroke } from "../../art/scenery/buildingParts";
import { glow, gradientShape, scatter } from "../../art/scenery/landscapePainting";
import { seededRandom } from "../../art/seededRandom";
import { icon } from "../../art/skin/icons";
import { box, COLOR, paint, place, scaled, verticalGradient } from "../../art/svg";

/**
 * Its stalk is at (0, 0), so that scaling and mirroring it keeps it attached to the vine.
 */
const LEAF = draw(`
  shape #6FBF6A M0 0C-12 -2 -16 8 -12 20C-2 18 4 10 0 0Z
  line #3E8A4A 2 M-2 4L-10 16`);

/** Hangs from (0, 0). */
const vine = (length: number, seed: number) => {
  const random = seededRandom(seed);
  // One leaf for every 13 units of length, rounded up: a vine of 72 has 6, the last at 65. They
  // point left and right in turn, because a negative scale mirrors every other one, and are 0.5 to
  // 0.75 times as wide as the original.
  const leaves = Array.from({ length: Math.ceil(length / 13) }, (_, i) => {
    const side = i % 2 ? 1 : -1;
    return `<g transform="translate(${Math.sin(i) * 3} ${i * 13}) scale(${side * (0.5 + random() * 0.25)} 0.6)">${LEAF}</g>`;
  });
  // The stem comes first, so the leaves cover it.
  return stroke(`M0 0Q6 ${length / 2} 0 ${length}`, "#3E7A48", 3) + leaves.join("");
};

/**
 * Stands on y = 0 and is 150 high. The shaded strip is on the right of both pillars, but starts
 * further left on the right one, which makes it look darker.
 */
const pillar = (x: number, isRight: boolean) =>
  place(
    x,
    0,
    solid("M-30 0L-26 -150L26 -150L30 0Z", "#B4C4BC", "#5E7E84", 3.5),
    flat(isRight ? "M6 -2L8 -148L24 -148L28 -2Z" : "M12 -2L14 -148L24 -148L28 -2Z", "#24485A", 0.3),
    stroke("M-28 -48H29M-27 -98H27M-4 -48V-2M8 -98V-50M-6 -148V-100", "#3E5E68", 2.5, 0.7),
    solid("M-38 8L-34 -14H34L38 8Z", "#A8BAB4", "#5E7E84", 3),
  );

/** Of stone, 300 wide. The screens write the fee on its board. */
export const gate = () =>
  [
    gradientShape("M-80 0V-140H80V0Z", { 0: "#F6FFE8", 100: "#8FE8D0" }),
    glow(0, -60, 110, 90, "#FFFFFF/80"),
    ellipse(0, -6, 66, 15, paint("#5E7E84", COLOR.ink, 3)),
    ellipse(0, -14, 66, 15, paint(verticalGradient("#E4F4D8", "#9CC8A8"), COLOR.ink, 3)),
    ellipse(0, -15, 50, 10, paint("none", "#A8FFF0", 3)),
    scaled(2, -14, 0.36, figureMarkup(mount("deer"))),
    pillar(-92, false),
    pillar(92, true),
    solid(
      "M-150 -146C-120 -150 -130 -160 -140 -176C-90 -170 -60 -186 0 -188C60 -186 90 -170 140 -176C130 -160 120 -150 150 -146Z",
      "#C4D2C4",
      "#6A8A8C",
      3.5,
    ),
    flat(
      "M-128 -172C-80 -168 -50 -184 0 -185C50 -184 80 -168 128 -172C80 -160 50 -174 0 -174C-50 -174 -80 -160 -128 -172Z",
      "#7FBF6A",
    ),
    scatter("-130 -150 1.1, 122 -150 1, -70 -148 1", vine(72, 3)),
    scatter("-112 -148 1.1, -92 -148 0.8, 104 -148 1.2, 82 -148 0.8, 138 -152 0.9", vine(36, 5)),
    place(
      -66,
      -160,
      stroke("M22 -6V12M110 -6V12", COLOR.bronzeDark, 4),
      place(
        0,
        8,
        box(132, 52, 1, 8, paint(verticalGradient(COLOR.lacquerLight, COLOR.lacquerDark), COLOR.ink, 3)),
      ),
      place(0, 8, box(132, 52, 6, 5, paint("none", COLOR.bronze))),
    ),
  ].join("");

const jar = draw(`
  dot ink/35 0 0 44 8
  shape #3A6E8A M-20 -62C-52 -50 -48 -8 -24 0L24 0C48 -8 52 -50 20 -62Z
  shape #F0C05A M-41 -36Q0 -26 41 -36L42 -26Q0 -16 -42 -26Z
  shape #5A94AC M-24 -72L24 -72L20 -60L-20 -60Z
  glow #8FFFD0/90 0 -74 40 22`);

/**
 * Drawn once and scattered in four sizes along the stream that leads to the jar.
 */
const fire = icon("yardFire", 48);

/** The yard's old keeper, with a jar into which the green flames drift. */
export const keeper = () =>
  [
    groundShadow(40, 8),
    bystander({ style: "elder", robe: "#3E7A92", sash: "#B9A88E", rarity: 5 }, 0, 0, 0.72, true),
    place(96, 8, jar),
    stroke("M96 -66C96 -130 150 -150 190 -112S240 -60 268 -70", "#B8FFE0", 6, 0.45),
    scatter("82 -118 0.6, 108 -158 0.8, 160 -152 0.66, 206 -112 0.5", fire),
  ].join("");
