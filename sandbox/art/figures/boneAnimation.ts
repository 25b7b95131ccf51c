/** Keyframe tracks made from waves or key poses, and springs for loose parts. */
import { mapValues } from "../../mapValues";
import { bezierAt, type Pair, split } from "./figureNotation";

/** The inner control points of a Bézier curve from (0, 0) to (1, 1). */
export const EASING = {
  linear: [0, 0, 1, 1],
  both: [0.4, 0, 0.6, 1],
  in: [0.6, 0, 0.9, 0.6],
  out: [0.1, 0.6, 0.3, 1],
};
export type Ease = keyof typeof EASING;

/** `ease` leads to the next keyframe. */
export interface MotionKey {
  at: number;
  values: number[];
  ease: Ease;
}

/** Relative to the bone's rest pose: rotation and position are added, scale is multiplied. */
export interface BoneTrack {
  rotate?: MotionKey[];
  translate?: MotionKey[];
  scale?: MotionKey[];
}

export interface Bone {
  name: string;
  parent?: string;
  x: number;
  y: number;
  angle: number;
}

export interface Motion {
  duration: number;
  loop: boolean;
  tracks: Record<string, BoneTrack>;
  /** By slot. */
  alphas: Record<string, MotionKey[]>;
  events: { at: number; name: string }[];
}

/** In this order: rotation, x, y, scaleX, scaleY. Values at the end can be omitted. */
type BoneValues<Value = number> = Value | Value[];
type Wave = (share: number) => number;

function eased(ease: Ease, share: number) {
  if (ease === "linear") return share;
  const [x1, y1, x2, y2] = EASING[ease];
  let [low, high] = [0, 1];
  while (high - low > 0.001) {
    const middle = (low + high) / 2;
    if (bezierAt([0, x1, x2, 1], middle) < share) low = middle;
    else high = middle;
  }
  return bezierAt([0, y1, y2, 1], low);
}

function valuesAt(keys: MotionKey[] | undefined, time: number, rest: number[]) {
  if (!keys) return rest;
  const next = keys.findIndex(({ at }) => at > time);
  if (next < 1) return keys.at(next)!.values;
  const [from, to] = [keys[next - 1], keys[next]];
  const share = eased(from.ease, (time - from.at) / (to.at - from.at));
  return from.values.map((value, i) => value + (to.values[i] - value) * share);
}

type Matrix = [a: number, b: number, c: number, d: number, x: number, y: number];

export const transformPoint = ([a, b, c, d, e, f]: Matrix, [x, y]: Pair): Pair => [
  a * x + c * y + e,
  b * x + d * y + f,
];

/** From the bone's own coordinates to the figure's, in SVG's order. */
export function matrix(
  bones: Bone[],
  name: string | undefined,
  tracks: Record<string, BoneTrack>,
  time: number,
): Matrix {
  const bone = bones.find((candidate) => candidate.name === name);
  if (!bone) return [1, 0, 0, 1, 0, 0];
  const { rotate, translate, scale } = tracks[bone.name] ?? {};
  const [x, y] = valuesAt(translate, time, [0, 0]);
  const [scaleX, scaleY] = valuesAt(scale, time, [1, 1]);
  const angle = ((bone.angle + valuesAt(rotate, time, [0])[0]) * Math.PI) / 180;
  const [sin, cos] = [Math.sin(angle), Math.cos(angle)];
  const parent = matrix(bones, bone.parent, tracks, time);
  const [a, b, c, d] = parent;
  const turned: Matrix = [a, b, c, d, 0, 0];
  return [
    ...transformPoint(turned, [cos * scaleX, sin * scaleX]),
    ...transformPoint(turned, [-sin * scaleY, cos * scaleY]),
    ...transformPoint(parent, [bone.x + x, bone.y + y]),
  ];
}

interface Pose {
  at: number;
  ease: Ease;
  bones: Record<string, BoneValues>;
}

function tracksOf(poses: Pose[]) {
  const tracks: Record<string, Required<BoneTrack>> = {};
  for (const { at, ease, bones } of poses) {
    for (const [bone, boneValues] of Object.entries(bones)) {
      const [turn = 0, x = 0, y = 0, scaleX = 1, scaleY = 1] = [boneValues].flat();
      const track = (tracks[bone] ??= { rotate: [], translate: [], scale: [] });
      track.rotate.push({ at, values: [turn], ease });
      track.translate.push({ at, values: [x, y], ease });
      track.scale.push({ at, values: [scaleX, scaleY], ease });
    }
  }
  const all: Record<string, BoneTrack> = tracks;
  const under = tracks.puppet?.translate.map((key) => ({ ...key, values: [key.values[0], 0] }));
  if (under) all.shadow = { translate: under };
  return all;
}

/** `beats`: number of cycles. `phase`: where the first one starts, as a fraction of a cycle. */
export function wave(middle: number, swing: number, phase = 0, beats = 1): Wave {
  return (share) => middle + swing * Math.sin(2 * Math.PI * (share * beats + phase));
}

export function waveMotion(duration: number, waves: Record<string, BoneValues<number | Wave>>): Motion {
  const steps = Math.max(16, duration * 10);
  const poses = Array.from({ length: steps + 1 }, (_, i) => ({
    at: (i / steps) * duration,
    ease: "linear" as const,
    bones: mapValues(waves, (boneValues) =>
      [boneValues].flat().map((value) => (typeof value === "function" ? value(i / steps) : value)),
    ),
  }));
  return { duration, loop: true, tracks: tracksOf(poses), alphas: {}, events: [] };
}

/** Slots that are invisible at rest, such as the light trail of a blow. Key poses show those they name. */
export const FLASHES = ["slash", "arrow", "lash", "radiance"];

/**
 * Begins and ends at rest. Each row is a key pose: its time, the easing to the next one ("blow" marks the moment of the
 * hit), and the values of each bone (`BoneValues`). The last row only gives the time of the end.
 */
export function poseMotion(rows: string): Motion {
  const poses = split(rows, /\n\s*(?=\d)/).map((row) => {
    const [[at, way], ...stances] = row.split("|").map((part) => split(part, /\s+/));
    const bones = Object.fromEntries(stances.map(([bone, ...values]) => [bone, values.map(Number)]));
    return { at: Number(at), way, ease: (way === "blow" ? "out" : way) as Ease, bones };
  });
  const { at: duration } = poses.pop()!;
  const all: Record<string, BoneValues> = Object.assign({}, ...poses.map(({ bones }) => bones));
  const rest = { ease: "both" as const, bones: mapValues(all, () => 0) };
  const flashes = FLASHES.filter((slot) => slot in all);
  return {
    duration,
    loop: false,
    tracks: tracksOf([{ ...rest, at: 0 }, ...poses, { ...rest, at: duration }]),
    alphas: Object.fromEntries(flashes.map((slot) => [slot, flash(poses, slot)])),
    events: [{ at: poses.find(({ way }) => way === "blow")!.at, name: "stack_key" }],
  };
}

function flash(poses: Pose[], slot: string): MotionKey[] {
  const times = poses.filter(({ bones }) => slot in bones).map(({ at }) => at);
  const [from, to] = [times[0], times.at(-1)!];
  const shown = (at: number, alpha: number): MotionKey => ({ at, values: [alpha], ease: "linear" });
  return [shown(from - 0.03, 0), shown(from, 1), shown(to - 0.06, 1), shown(to, 0)];
}

/** The vector from the joint of a loose part to its end. */
const LOOSE: Record<string, Pair> = {
  hair: [-40, 50],
  scarf: [-80, 4],
  skirt: [0, 50],
  tail: [-60, 0],
  tassel: [0, 40],
  hem: [0, 60],
  leaf: [-50, -20],
  ears: [0, -30],
};

export function tracksWithSprings(
  bones: Bone[],
  { duration, loop, tracks }: Motion,
): Record<string, BoneTrack> {
  const steps = Math.round(duration * 20);
  const lag = (name: string, tip: Pair): BoneTrack => {
    const turnAt = (time: number) => valuesAt(tracks[name]?.rotate, time, [0])[0];
    const keys: MotionKey[] = [];
    let end: Pair | undefined;
    let speed = [0, 0];
    for (let step = loop ? -2 * steps : 0; step <= steps; step++) {
      const time = (step < 0 ? (step + 2 * steps) % steps : step) * (duration / steps);
      const joint = matrix(bones, name, tracks, time);
      const stiff = transformPoint(joint, tip);
      const last: Pair = end ?? stiff;
      speed = speed.map((value, axis) => value * 0.6 + (stiff[axis] - last[axis]) * 0.25);
      end = [last[0] + speed[0], last[1] + speed[1]];
      const turn = turnAt(time) + angleAt([joint[4], joint[5]], stiff, end);
      if (step >= 0) keys.push({ at: time, values: [turn], ease: "linear" });
    }
    keys.at(-1)!.values = loop ? keys[0].values : [turnAt(duration)];
    return { ...tracks[name], rotate: keys };
  };
  const own = bones.map(({ name }) => [name, LOOSE[name] ? lag(name, LOOSE[name]) : tracks[name]]);
  return Object.fromEntries(own.filter(([, track]) => track));
}

function angleAt([x, y]: Pair, from: Pair, to: Pair) {
  const turn = Math.atan2(to[1] - y, to[0] - x) - Math.atan2(from[1] - y, from[0] - x);
  return (Math.atan2(Math.sin(turn), Math.cos(turn)) * 180) / Math.PI;
}
