/** y points down, angles turn clockwise, and the caster is on the left. */
import { times } from "../../scenery/landscapePainting";
import { seededRandom } from "../../seededRandom";
import type { EffectAnimation, Light, LightState } from "../effect";
import { during, easeOut, FULL_TURN, swell } from "../effectElements";

/**
 * Passed on with every animation; its reciprocal is also the empty tail that `playOnce` adds.
 */
const RATE = 30;

/**
 * All groups of lights in one cue share its time window. Cues may overlap, and their order in the
 * list is the order of the lights.
 */
export type Cue = [start: number, seconds: number, ...lights: Light[][]];

/** Nothing is visible at the end. */
export function playOnce(...cues: Cue[]): EffectAnimation {
  // The longest cue sets the length, plus one step in which nothing is left to show. Cues [0, 0.7]
  // and [0.3, 0.5] give 0.8 + 0.033 s, so the last window closes at share 0.96. At least one cue
  // is needed, as the maximum of nothing is -Infinity.
  const seconds = Math.max(...cues.map(([start, length]) => start + length)) + 1 / RATE;
  const lights = cues.flatMap(([start, length, ...all]) =>
    during(start / seconds, (start + length) / seconds, all.flat()),
  );
  return { seconds, lights, rate: RATE };
}

/**
 * The first and last poses should match, or the repetition jumps. Full turns and whole rounds of
 * `beating` fulfill this.
 */
export const loop = (seconds: number, ...lights: Light[][]): EffectAnimation => ({
  seconds,
  lights: lights.flat(),
  rate: RATE,
});

/**
 * The pose ignores the share, so the length of one second has no visible effect.
 */
export const still = (drawing: string) => loop(1, put(drawing));

/** In seconds. */
export const beats = (count: number, first: number, gap: number) => times(count, (i) => first + i * gap);

/**
 * Apart from the imported `easeOut`, the curves visibly lead from 0 to 1, so each pose is really
 * reached. `pop` peaks at about 1.1 near share 0.58.
 */
const EASES = {
  even: (share: number) => share,
  fall: (share: number) => share * share,
  settle: easeOut,
  /** Overshoots slightly and returns. */
  pop: (share: number) => 1 + 2.7 * (share - 1) ** 3 + 1.7 * (share - 1) ** 2,
};

/** `share`: of the duration, from 0 to 1. `ease` leads to this pose. Omitted values stay as they were. */
type Keyframe = [share: number, moment: LightState, ease?: keyof typeof EASES];
type Path = Light["at"];

const scaleOf = ({ scale = 1 }: LightState): [number, number] =>
  typeof scale === "number" ? [scale, scale] : scale;

/**
 * Needs at least one keyframe, sorted by share. The poses are completed once here, and the
 * returned path only interpolates between them.
 */
function glide(keyframes: Keyframe[]): Path {
  let last: LightState = { x: 0, y: 0, turn: 0, scale: 1, alpha: 1 };
  const whole = keyframes.map(([share, state, ease = "even"]) => {
    // Carries values forward, which is why an empty pose holds the previous one.
    last = { ...last, ...state };
    return { share, ease, values: [last.x!, last.y!, last.turn!, last.alpha!, ...scaleOf(last)] };
  });
  return (share) => {
    // Finds the first pose strictly after `share`. Before the first pose and after the last, both
    // ends become the same object, and the check below then avoids a division by zero.
    const next = whole.findIndex((keyframe) => keyframe.share > share);
    const [from, to] =
      next < 0 ? [whole.at(-1)!, whole.at(-1)!] : [whole[Math.max(0, next - 1)], whole[next]];
    // The curve belongs to the pose being approached, not to the one being left.
    const progress = from === to ? 0 : EASES[to.ease]((share - from.share) / (to.share - from.share));
    const [x, y, turn, alpha, wide, high] = from.values.map(
      (value, i) => value + (to.values[i] - value) * progress,
    );
    return { x, y, turn, alpha, scale: [wide, high] };
  };
}

type LightsOrDrawing = Light[] | string;
const lightsOf = (content: LightsOrDrawing): Light[] =>
  typeof content === "string" ? [{ drawing: content, at: () => ({}) }] : content;

export const alongPath = (content: LightsOrDrawing, path: Path): Light[] =>
  lightsOf(content).map(({ drawing, at }) => ({
    drawing,
    // The outer pose scales the light's own offset, rotates it and then shifts it. An own x of 20
    // under { x: 100, turn: 90, scale: 2 } becomes 40, swings to (0, 40) and ends at (100, 40).
    // The own alpha is cut to 1 first, since a `pop` can push it higher.
    at: (share) => {
      const [own, all] = [at(share), path(share)];
      const [[wide, high], [allWide, allHigh]] = [scaleOf(own), scaleOf(all)];
      const [x, y] = [(own.x ?? 0) * allWide, (own.y ?? 0) * allHigh];
      const angle = ((all.turn ?? 0) / 360) * FULL_TURN;
      return {
        x: (all.x ?? 0) + x * Math.cos(angle) - y * Math.sin(angle),
        y: (all.y ?? 0) + x * Math.sin(angle) + y * Math.cos(angle),
        turn: (all.turn ?? 0) + (own.turn ?? 0),
        scale: [wide * allWide, high * allHigh],
        alpha: Math.min(1, own.alpha ?? 1) * (all.alpha ?? 1),
      };
    },
  }));

export const moving = (content: LightsOrDrawing, ...keyframes: Keyframe[]) =>
  alongPath(content, glide(keyframes));

export const put = (content: LightsOrDrawing, state: LightState = {}) => alongPath(content, () => state);

/**
 * `edge` must stay below 0.5, or the two middle poses are no longer in order.
 */
export const fading = (content: LightsOrDrawing, edge = 0.2) =>
  moving(content, [0, { alpha: 0 }], [edge, { alpha: 1 }], [1 - edge, {}], [1, { alpha: 0 }]);

/** Fades away at the end. */
export const appearing = (content: LightsOrDrawing) =>
  moving(
    content,
    [0, { scale: 0.3, alpha: 0 }],
    [0.25, { scale: 1, alpha: 1 }, "pop"],
    [0.7, { scale: 1.05 }],
    [1, { scale: 1.3, alpha: 0 }],
  );

/** Sinks back at the end. */
export const sprouting = (content: LightsOrDrawing) =>
  moving(
    content,
    [0, { scale: [0.6, 0] }],
    [0.18, { scale: 1 }, "pop"],
    [0.7, {}],
    [1, { scale: [0.7, 0.2], alpha: 0 }, "fall"],
  );

/**
 * Share 1 wraps to 0, so the very last moment shows the first pose again.
 */
export const repeated = (rounds: number, lights: Light[]): Light[] =>
  lights.map(({ drawing, at }) => ({ drawing, at: (share) => at((share * rounds) % 1) }));

export const spinning = (content: LightsOrDrawing, degrees = 360) =>
  alongPath(content, (share) => ({ turn: degrees * share }));

export const bobbing = (content: LightsOrDrawing, height: number, rounds = 1) =>
  alongPath(content, (share) => ({ y: height * Math.sin(FULL_TURN * share * rounds) }));

/** Vertically, like wings or flickering flames. `depth`: a share of the height. */
export const beating = (content: LightsOrDrawing, depth: number, rounds = 1) =>
  alongPath(content, (share) => ({ scale: [1, 1 - depth * Math.sin(Math.PI * share * rounds) ** 2] }));

interface ExplosionOptions {
  count?: number;
  /**
   * Each piece flies 0.6 to 1.1 times this far, so 90 gives 54 to 99.
   */
  reach?: number;
  /** Direction and width in degrees of the fan in which the pieces fly; -90 is up. */
  towards?: number;
  fan?: number;
  /** Units that the pieces have sunk at the end. */
  sink?: number;
  /** Degrees by which the pieces rotate. By default they point in their direction of flight. */
  spin?: number;
  seed?: number;
}

export function explode(
  drawing: string,
  { count = 7, reach = 90, towards = -90, fan = 360, sink = 40, spin, seed = 1 }: ExplosionOptions = {},
): Light[] {
  // Each piece takes three numbers in turn, for direction, distance and size. An additional draw
  // would change all pieces after it.
  const random = seededRandom(seed);
  return times(count, (i) => {
    // Each piece gets its own slice of the fan and a random place within it, which avoids gaps and
    // clumps.
    const degrees = towards + fan * ((i + random()) / count - 0.5);
    const [far, grown, angle] = [
      reach * (0.6 + random() * 0.5),
      0.6 + random() * 0.6,
      (degrees / 360) * FULL_TURN,
    ];
    return {
      drawing,
      // Pieces stay opaque until share 0.75 and shrink mostly at the end. Sinking grows with the
      // square of the share, like a fall.
      at: (share) => ({
        x: Math.cos(angle) * far * easeOut(share),
        y: Math.sin(angle) * far * easeOut(share) + sink * share ** 2,
        turn: degrees + (spin ?? 0) * share,
        scale: grown * (1 - share ** 4),
        alpha: Math.min(1, (1 - share) * 4),
      }),
    };
  });
}

export const orbit = (drawing: string, count: number, width: number, height: number, rounds = 1): Light[] =>
  times(count, (i) => ({
    drawing,
    at: (share) => {
      const angle = FULL_TURN * (i / count + share * rounds);
      // The lower half of the ellipse counts as near: copies there grow to 1.05 and full alpha,
      // while at the top they shrink to 0.75 and 0.55.
      const near = (Math.sin(angle) + 1) / 2;
      const [x, y] = [(Math.cos(angle) * width) / 2, (Math.sin(angle) * height) / 2];
      return { x, y, scale: 0.75 + 0.3 * near, alpha: 0.55 + 0.45 * near };
    },
  }));

/** Copies float up from y = 0; with a negative height they sink. */
export function drift(drawing: string, count: number, width: number, height: number, wind = 0): Light[] {
  const random = seededRandom(count + width);
  return times(count, (i) => {
    const [start, grown] = [(i * 0.618) % 1, 0.6 + random() * 0.6];
    const x = ((i + random()) / count - 0.5) * width;
    return {
      drawing,
      at: (share) => {
        const own = (share + start) % 1;
        const sway = 8 * Math.sin(FULL_TURN * (own + start));
        // Invisible when it jumps back to its start.
        const alpha = Math.min(1, swell(own) * 2.5 - 0.7);
        return { x: x + sway + wind * (own - 0.5), y: -height * own, scale: grown, alpha };
      },
    };
  });
}

/** Positions, in an irregular order. */
export const spread = (count: number, width: number) =>
  times(count, (i) => Math.round((((i * 0.618 + 0.3) % 1) - 0.5) * width));
