/** The rod bends, the line follows its tip, and the client attaches the fish to the hook. */

import { easeOut } from "../../art/effects/effectElements";
import {
  type Motion,
  type MotionKey,
  matrix,
  transformPoint,
  wave,
  waveMotion,
} from "../../art/figures/boneAnimation";
import { type Figure, figure, PUPPET_SCALE } from "../../art/figures/figure";
import { PALETTE, type Pair } from "../../art/figures/figureNotation";
import { EXPRESSION, human } from "../../art/figures/humans";
import { times } from "../../art/scenery/landscapePainting";
import { mapValues } from "../../mapValues";

/** In the fishing screen's component `Water`, from its upper left corner. */
export const FEET = { x: 168, y: 792 };
const FLOAT = { x: 506, y: 716 };
/** Screen units per unit of the drawing. */
export const ANGLER_SIZE = 1.34;
const SEGMENTS = 18;
const SEGMENT_LENGTH = 18;
/** In segments of the rod. */
const [GRIP, RING_INTERVAL] = [2, 2];
/** Animations stretch the line to the length that is needed. */
const LINE_LENGTH = 100;

export interface RodColors {
  wood: string;
  light: string;
  grip: string;
  ring?: string;
}
export const BAMBOO: RodColors = { wood: "#D8A04A", light: "#FFE2A0", grip: "#B4452C" };

const widthOf = (segment: number) => 7.5 - (5 * segment) / SEGMENTS;
const inRow = (make: (segment: number) => string) => times(SEGMENTS, make).join("");

/** The outlines of all segments are drawn before the wood, so that the joints aren't visible. */
const rodOf = ({ wood, light, grip, ring }: RodColors) => `
    line: root 0 0 0
      rod #FFFFFF 1.6 M0 0L${LINE_LENGTH} 0
    hook: root 0 0 0
    barb: hook 0 0 0
      rod #F4FAFC 2.5 M0 0L0 18C0 28 14 28 13 17
    ripple: hook 0 0 0
      line #FFFFFF 3 M-21 3C-14 10 14 10 21 3
      line #FFFFFF 2 M-34 6C-22 18 22 18 34 6
    float: hook 0 0 0
      shape #FFFFFF M-9 -8C-9 -18 -5 -22 0 -22C5 -22 9 -18 9 -8Z
      shape #E8452E M-9 -8C-9 2 -5 8 0 8C5 8 9 2 9 -8Z
    ${inRow(
      (segment) => `
    rod${segment}: ${segment ? `rod${segment - 1}` : "arm_far"} ${segment ? `0 ${-segment * SEGMENT_LENGTH} 0` : "-4 48 96"}
      line ink ${widthOf(segment) + 5} M0 ${segment ? 0 : 26}L0 ${-SEGMENT_LENGTH}`,
    )}
    ${inRow(
      (segment) => `
    wood${segment}: rod${segment} 0 ${segment ? -segment * SEGMENT_LENGTH : 0} 0
      line ${segment < GRIP ? grip : wood} ${widthOf(segment)} M0 ${segment ? 0 : 26}L0 ${-SEGMENT_LENGTH}
      ${segment < GRIP ? "" : `line ${light} ${widthOf(segment) / 3} M-1 0L-1 ${-SEGMENT_LENGTH}`}
      ${ring && segment % RING_INTERVAL ? `line ink ${widthOf(segment) + 7} M0 ${3 - SEGMENT_LENGTH}L0 ${-3 - SEGMENT_LENGTH}\n line ${ring} ${widthOf(segment) + 2} M0 ${3 - SEGMENT_LENGTH}L0 ${-3 - SEGMENT_LENGTH}` : ""}`,
    )}
    tip: rod${SEGMENTS - 1} 0 ${-SEGMENTS * SEGMENT_LENGTH} 0
    `;

/** From 0 to 1, with a smooth start and end. */
const between = (from: number, to: number, share: number) => {
  const progress = Math.min(1, Math.max(0, (share - from) / (to - from)));
  return progress * progress * (3 - 2 * progress);
};
const mix = (from: number, to: number, progress: number) => from + (to - from) * progress;

/** Segments near the tip turn more than those at the grip. */
const bend = (degrees: (share: number) => number) =>
  Object.fromEntries(
    times(SEGMENTS - 1, (i) => {
      const part = (2 * (i + 1)) / (SEGMENTS * (SEGMENTS - 1));
      return [`rod${i + 1}`, (share: number) => degrees(share) * part];
    }),
  );

/** Positions are relative to the feet. */
type HookPath = (share: number, tip: Pair) => Pair;
interface Scene {
  motion: Motion;
  hook: HookPath;
  /** The float is under water. */
  isSunk?: boolean;
  /**
   * From this share of the animation on, the float lies on the water: the hook is invisible below it, and ripples pulse
   * around it.
   */
  floatsFrom?: number;
  /** Of the fish on the hook. */
  hangs?: (share: number) => [turn: number, size: number];
}

const float: Pair = [(FLOAT.x - FEET.x) / ANGLER_SIZE, (FLOAT.y - FEET.y) / ANGLER_SIZE];
const hanging: HookPath = (share, [x, y]) => [x + 5 * Math.sin(2 * Math.PI * share), y + 92];
const bobbing: HookPath = (share) => [float[0], float[1] + 3 * Math.sin(2 * Math.PI * share * 2)];
const tugging: HookPath = (share) => [
  float[0] + 10 * Math.sin(2 * Math.PI * share),
  float[1] + 14 + 4 * Math.sin(2 * Math.PI * share * 2),
];

const breathing = {
  body: [0, 0, wave(1, 1)],
  head: [wave(0, 1, -0.1), 0, wave(0.5, 0.5, -0.15)],
  scarf: wave(0, 5, -0.25),
  hair: wave(0, 3, -0.2),
};

const once = (motion: Motion): Motion => ({ ...motion, loop: false });

/**
 * Shares of the animation: the rod has swung back over the shoulder, it has swung forward, and the hook lands on the
 * water.
 */
const CAST = { swing: 0.38, throw: 0.58, lands: 0.86 };

const SCENES: Record<string, Scene> = {
  stand: {
    motion: waveMotion(3.2, {
      ...breathing,
      arm_far: wave(-8, 2),
      arm_near: wave(0, 3, -0.1),
      ...bend(() => 10),
    }),
    hook: hanging,
  },
  shuaigan: {
    motion: once(
      waveMotion(0.8, {
        body: (share) => mix(-12 * between(0, CAST.swing, share), 8, between(CAST.swing, CAST.throw, share)),
        arm_far: (share) =>
          mix(mix(-8, -74, between(0, CAST.swing, share)), 26, between(CAST.swing, CAST.throw, share)),
        arm_near: (share) => mix(0, 30, between(0, CAST.throw, share)),
        ...bend((share) => mix(10, -46, between(0.2, 0.46, share)) + 66 * between(0.46, 0.8, share)),
      }),
    ),
    hook: (share, tip) => {
      const [x, y] = hanging(0, tip);
      const progress = easeOut(Math.min(1, Math.max(0, (share - 0.46) / (CAST.lands - 0.46))));
      return [mix(x, float[0], progress), mix(y, float[1], progress) - 190 * progress * (1 - progress)];
    },
    floatsFrom: CAST.lands,
  },
  diaoyv: {
    motion: waveMotion(3.2, {
      ...breathing,
      arm_far: wave(18, 1.5),
      arm_near: wave(4, 3, -0.1),
      ...bend(() => 30),
    }),
    hook: bobbing,
    floatsFrom: 0,
  },
  yaogou: {
    motion: waveMotion(0.5, {
      puppet: [wave(0, 0.8), wave(-4, 2)],
      body: [wave(-13, 2)],
      head: wave(-4, 2, 0.2),
      arm_far: wave(-14, 4),
      arm_near: wave(-64, 4, 0.1),
      ...bend((share) => 108 + 10 * Math.sin(2 * Math.PI * share)),
    }),
    hook: tugging,
    isSunk: true,
  },
  // The fish leaves the water and hangs on the line.
  shanggou_2: {
    motion: once(
      waveMotion(1.2, {
        puppet: [0, (share) => -6 * between(0, 0.3, share)],
        body: (share) => mix(-13, -17, between(0, 0.3, share)) + 3 * between(0.6, 1, share),
        head: (share) => -6 * between(0, 0.3, share),
        arm_far: (share) => mix(-14, -20, between(0, 0.35, share)) + 4 * between(0.6, 1, share),
        arm_near: () => -64,
        ...bend((share) => mix(108, 92, between(0.1, 0.5, share)) + 8 * Math.sin(9 * share) * (1 - share)),
      }),
    ),
    hook: (share, [x, y]) => {
      const progress = easeOut(Math.min(1, share / 0.55));
      const swing = 10 * Math.sin(2 * Math.PI * share * 1.5) * between(0.5, 0.7, share);
      return [mix(float[0], x + 4 + swing, progress), mix(float[1] + 14, y + 96, progress)];
    },
    // It comes out head first, then its tail swings up.
    hangs: (share) => [
      mix(52, 0, between(0, 0.34, share)) - 14 * Math.sin(Math.PI * between(0.3, 0.75, share)),
      mix(0.3, 1, between(0, 0.18, share)),
    ],
  },
};

const key = (at: number, values: number[]): MotionKey => ({ at, values, ease: "linear" });

/** Connects the line to the tip of the rod, and the hook and the fish to the line. */
function withLine(
  { bones }: Figure,
  { motion, hook, hangs = () => [0, 1] }: Scene,
  tracks: Motion["tracks"],
): Motion["tracks"] {
  const steps = Math.ceil(motion.duration * 30);
  const keys = times(steps + 1, (i) => {
    const at = (i / steps) * motion.duration;
    const tip = transformPoint(matrix(bones, "tip", tracks, at), [0, 0]);
    return { at, tip, end: hook(i / steps, tip) };
  });
  const held = { translate: keys.map(({ at, end }) => key(at, end)) };
  return {
    ...tracks,
    line: {
      translate: keys.map(({ at, tip }) => key(at, tip)),
      rotate: keys.map(({ at, tip, end }) =>
        key(at, [(Math.atan2(end[1] - tip[1], end[0] - tip[0]) * 180) / Math.PI]),
      ),
      scale: keys.map(({ at, tip, end }) =>
        key(at, [Math.hypot(end[0] - tip[0], end[1] - tip[1]) / LINE_LENGTH, 1]),
      ),
    },
    hook: held,
    yv: {
      ...held,
      rotate: keys.map(({ at }, i) => key(at, [hangs(i / steps)[0]])),
      scale: keys.map(({ at }, i) => key(at, [hangs(i / steps)[1], hangs(i / steps)[1]])),
    },
  };
}

function shown({ motion: { duration }, isSunk, floatsFrom = 1 }: Scene) {
  const from = floatsFrom * duration;
  const rocking = times(5, (i) => key(from + ((duration - from) * i) / 4, [i % 2 ? 0.75 : 0.3]));
  return {
    float: [key(0, [isSunk ? 0 : 1])],
    barb: [...(from > 0 ? [key(0, [isSunk ? 0 : 1])] : []), ...(floatsFrom < 1 ? [key(from, [0])] : [])],
    ripple: [...(from > 0 ? [key(0, [0])] : []), ...(floatsFrom < 1 ? rocking : [])],
  };
}

/** Parts of an ordinary fighter, such as the weapon. */
const UNUSED = ["wuqi", "slash", "wings", "anqi", "shadow"];

const COLORS = {
  robe: "#2C6E86",
  sash: "#D5452D",
  metal: "#F0C05A",
  hair: "#33262F",
  boots: "#57384A",
  trim: "#F6E6C4",
  eye: PALETTE.ink,
};

export function angler(rod = BAMBOO): Figure {
  const limbs = human({
    style: "strawhat",
    weapon: "sword",
    colors: COLORS,
    behind: rodOf(rod),
    extra: "yv: root 0 0 0",
  });
  const made = figure(
    limbs.filter(({ name }) => !UNUSED.includes(name)),
    mapValues(SCENES, ({ motion }) => motion),
    { skins: EXPRESSION, size: ANGLER_SIZE / PUPPET_SCALE, density: 1.6 },
  );
  const tied = Object.entries(made.animations).map(([name, motion]) => [
    name,
    {
      ...motion,
      tracks: withLine(made, SCENES[name], motion.tracks),
      alphas: shown(SCENES[name]),
    },
  ]);
  return { ...made, animations: Object.fromEntries(tied) };
}
