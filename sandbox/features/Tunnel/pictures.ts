import { martenFace } from "../../art/figures/marten";
import { draw } from "../../art/figures/notation";
import { drawn, named, type Picture, painted } from "../../art/Picture";
import { bound, brick, CELL, cave, type Earth, FLOOR, floor } from "../../art/scenery/earth";
import { FINDS } from "../../art/scenery/finds";
import { glow, times } from "../../art/scenery/painting";
import { box, COLOR, fade, paint, place, scaled } from "../../art/svg";

const DARK = "#140E28";

/** Beside what is open, one step further, and in the dark. */
const EARTH: Earth[] = [
  { top: "#A08CDC", low: "#6A58A8", edge: "#241A48", mark: "#4A3E86", light: "#E2D8FF" },
  { top: "#76669E", low: "#4C4280", edge: "#1E163E", mark: "#3A3068", light: "#A89CD4" },
  { top: "#4C4474", low: "#322C5C", edge: "#161030", mark: "#282250", light: "#766CA8" },
];
const ROCK: Earth[] = [
  { top: "#86A4C4", low: "#4C6690", edge: "#1A2440", mark: "#36486E", light: "#D4E8FF" },
  { top: "#5E7496", low: "#38486E", edge: "#161E38", mark: "#283654", light: "#92A8C8" },
  { top: "#40506E", low: "#283250", edge: "#121830", mark: "#1E2844", light: "#66789A" },
];

const cell = (body: string) => drawn(CELL, CELL, box(CELL, CELL, 0, 0, `fill="${DARK}"`) + body);
/** What holds something that is seen. */
const frame = (top: string, low: string, edge: string) =>
  cell(box(CELL, CELL, 4, 12, paint(fade(top, low), edge, 3)));

const claws = draw(`line #FF8A7A/85 6 M26 22Q36 50 30 82M48 16Q58 48 52 88M70 22Q80 50 74 82
  line #FFE0D0 2 M26 22Q36 50 30 82M48 16Q58 48 52 88M70 22Q80 50 74 82`);

/** Whom one looks for here. */
const goal = () =>
  box(192, 128, 1.5, 18, paint(fade("#8A7AC8", "#3A2E70"), COLOR.ink, 3)) +
  box(192, 128, 6, 14, paint("none", COLOR.bronze)) +
  glow(96, 58, 88, 62, "#E4D4FF/90") +
  scaled(96, 54, 0.78, martenFace());

const WIDTH = 720;
/** The picture reaches so far above the design's screen. */
const ABOVE = 400;
const HEIGHT = ABOVE + 1280;

/** The mouth of the den in a ridge, with crystals on both sides. */
const mouth = () =>
  [
    draw(`patch #4A3E86 M0 302L0 170L90 130L170 150L230 96L330 128L420 90L510 130L590 104L650 160L720 180L720 1060L0 1060Z
      patch #1A1436 M130 302C130 200 200 150 360 150C520 150 590 200 590 302Z
      patch #6E5EB4 M0 170L90 130L170 150L230 96L330 128L420 90L510 130L590 104L650 160L720 180L720 204L640 184L590 132L512 156L424 118L330 154L236 122L176 176L96 158L0 196Z`),
    glow(360, 270, 240, 110, "#B48AFF/80"),
    ...[-70, 70].map(
      (x) =>
        glow(360 + x, 236, 26, 20, "#FFF3A0/95") +
        draw(
          `patch #FFF3A0 M${340 + x} 236Q${360 + x} 222 ${380 + x} 236Q${360 + x} 250 ${340 + x} 236Z\ndot ink ${360 + x} 236 5 10`,
        ),
    ),
    scaled(118, 226, 0.62, FINDS.cluster),
    scaled(52, 240, 0.5, FINDS.crystal),
    scaled(546, 226, 0.66, FINDS.crystal),
    scaled(626, 244, 0.5, FINDS.cluster),
  ].join("");

export const pictures: Record<string, Picture> = {
  ...Object.fromEntries(
    [1, 2, 3].flatMap((light) => [
      ...times(4, (kind) => [`den_${light}_${kind + 1}`, cell(brick(kind, EARTH[light - 1]))] as const),
      [`denRock_${light}`, cell(bound(ROCK[light - 1], ROCK[light - 1].light))] as const,
    ]),
  ),
  ...named("denFloor", [1, 2, 3], (seed) => painted(...FLOOR, floor("#54468E", "#342A66", seed), 1)),
  denPrize: frame("#5E4CA8", "#3A2C74", "#D8CCFF"),
  denBeast: frame("#7A2E58", "#3A1A3E", "#FF9C8A"),
  denClaws: drawn(CELL, CELL, claws),
  denGoal: drawn(192, 128, goal),
};

export const files: Record<string, Picture> = {
  "Bg/Tunnel_bg_1.jpg": painted(
    WIDTH,
    HEIGHT,
    () =>
      cave(WIDTH, HEIGHT, { 0: "#34305E", 30: "#3A2E70", 62: "#2E2458", 100: "#16122E" }, 8) +
      place(0, ABOVE + 38, mouth()) +
      place(45, ABOVE + 336, box(630, 727, 0, 16, `fill="${DARK}"`)),
    1.5,
  ),
};
