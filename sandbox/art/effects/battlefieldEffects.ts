/**
 * Effects that belong to no skill: a dying monster, the running hero, two opponents who face each other before the
 * fight, and the button that challenges the boss.
 */

import type { MotionKey } from "../figures/boneAnimation";
import type { Figure } from "../figures/figure";
import { draw } from "../figures/figureNotation";
import { COLOR } from "../svg";
import { effect, type Light } from "./effect";
import {
  during,
  flash,
  glowingFrame,
  moved,
  pulsingGlow,
  shockwave,
  smoke,
  sparks,
  splash,
} from "./effectElements";

/**
 * Builds the figures for these moments, each under the path in FIELD_EFFECTS and only when its
 * function is called. Most are just lights handed to effect. The introduction also writes tracks
 * for its two slots by hand, and takes their movement from the same function as the colored bands,
 * so that opponents, names and bands come and go together.
 */
const INTRODUCTION_SECONDS = 1.8;
/** Shares of the duration. */
const [ARRIVED, LEAVING] = [0.16, 0.86];
const OUTSIDE = 520;

/** How far the opponents are outside the picture, from 0 to 1. */
function outside(share: number) {
  // Fast at first, then slowing to a stop: halfway through the arrival, only 0.5 cubed = 0.125 of
  // the distance is left.
  if (share < ARRIVED) return (1 - share / ARRIVED) ** 3;
  // Speeds up instead: at 0.93, halfway through the leaving, the value is 0.25, which is 130
  // units.
  return share > LEAVING ? ((share - LEAVING) / (1 - LEAVING)) ** 2 : 0;
}

/** Of the band behind the opponents; the line between the halves is slanted. `side`: -1 for left, 1 for right. */
function half(side: number, color: string, streak: string): Light {
  // The right half runs from x = 39 at the top to -29 at the bottom, the left from 29 to -39,
  // which leaves a slanted gap of 10 units.
  const [far, top, bottom] = [400 * side, 34 + 5 * side, -34 + 5 * side];
  const streaks = [-62, -20, 34, 86].map(
    (y, i) =>
      `line ${streak}/45 ${3 + (i % 2) * 2} M${side * (90 + 37 * (i % 3))} ${y}L${side * (250 + 40 * i)} ${y}`,
  );
  const edge = (y: number, from: number) => `line ${COLOR.bronzeLight} 5 M${from} ${y}L${far} ${y}`;
  const band = `patch ${color} M${top} -100L${far} -100L${far} 124L${bottom} 124Z`;
  return {
    drawing: draw([band, ...streaks, edge(-100, top), edge(124, bottom)].join("\n")),
    at: (share) => ({ x: side * OUTSIDE * outside(share) }),
  };
}

function introduction(): Figure {
  const clash = [
    ...splash(COLOR.bronzeLight, 210),
    ...flash("#FFFFFF", 460),
    ...sparks(COLOR.bronzeLight, 520, 14),
  ];
  const figure = effect(
    {
      di_down: {
        seconds: INTRODUCTION_SECONDS,
        lights: [half(-1, "#277A6D", "#8FE3B5"), half(1, "#A82C1E", "#FFB25A")],
      },
      zi_up: { seconds: INTRODUCTION_SECONDS, lights: during(ARRIVED - 0.03, 0.5, moved(0, 12, clash)) },
    },
    { juese_1: [-190, 112], juese_2: [190, 116] },
  );
  // The curve of outside isn't linear, so it is sampled every 0.05 seconds and joined by linear
  // keys.
  const steps = Array.from({ length: 37 }, (_, i) => i / 36);
  const keys = (values: (share: number) => number[]): MotionKey[] =>
    steps.map((share) => ({ at: share * INTRODUCTION_SECONDS, values: values(share), ease: "linear" }));
  const { di_down: people, zi_up: names } = figure.animations;
  for (const [slot, side, size] of [
    ["juese_1", -1, 0.72],
    ["juese_2", 1, 0.5],
  ] as const) {
    // Besides coming and going, each opponent drifts 20 units towards the middle over the whole
    // time.
    const translate = keys((share) => [side * (OUTSIDE * outside(share) - 20 * share), 0]);
    people.tracks[slot] = { translate, scale: keys(() => [size, size]) };
    // The names share the array of the opponents, so changing it in place would move both. They
    // get no scale.
    names.tracks[slot] = { translate };
  }
  return figure;
}

const speedLines = (): Light[] =>
  [-190, -128, -84, -30, 18, 66, 104, 146].map((y, i) => {
    const length = 150 + 70 * ((i * 5) % 3);
    return {
      drawing: draw(`patch #FFFFFF M0 0Q24 -3.5 ${length} 0Q24 3.5 0 0Z`),
      at(share) {
        // Shares 0 and 1 give the same progress, so the loop has no seam; the offset keeps the
        // lines out of step.
        const progress = (share + 0.382 * i) % 1;
        // Invisible while the sine is below 0.3, which hides the jump from the left end back to
        // the right.
        return { x: 380 - 960 * progress, y, alpha: 0.7 * Math.max(0, Math.sin(Math.PI * progress) - 0.3) };
      },
    };
  });

export const FIELD_EFFECTS: Record<string, () => Figure> = {
  "Spine/effect/burst": () =>
    effect({
      animation: {
        seconds: 0.5,
        lights: [...smoke(250, 8), ...flash("#FFFFFF", 260), ...shockwave(COLOR.cream, 240)],
      },
    }),
  "Spine/UI/guochangsuduxian_texiao": () => effect({ fx_stack_up: { seconds: 0.6, lights: speedLines() } }),
  "Spine/duijue_texiao": introduction,
  "Spine/UI/p7_boss_texiao": () =>
    effect({
      animation: {
        seconds: 2,
        lights: [...pulsingGlow("#8FE3B5", 60, 20), ...glowingFrame(COLOR.bronzeLight, 188, 48)],
      },
    }),
};
