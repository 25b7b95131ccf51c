import type { Blend } from "./TrianglesView";

/** A value, and by how much each particle may stray from it up or down. */
export type Spread = readonly [value: number, variance: number];

/** Red, green, blue and alpha, from 0 to 255. */
export type ColorSpread = readonly [red: Spread, green: Spread, blue: Spread, alpha: Spread];

/** Each particle flies off and is pulled along. */
export interface Flight {
  kind: "flight";
  gravity: readonly [x: number, y: number];
  speed: Spread;
  /** Acceleration away from the middle. */
  radial: Spread;
  /** Acceleration around the middle, counter-clockwise. */
  tangential: Spread;
  /** Particles point where they fly. */
  pointsAhead: boolean;
}

/** Each particle circles around the middle. */
export interface Orbit {
  kind: "orbit";
  startRadius: Spread;
  endRadius: Spread;
  /** Degrees a second. */
  turn: Spread;
}

/** What a particle does when its emitter moves: stays where it is on the screen, or on what the emitter stands on, or goes along. */
export enum PositionType {
  Free = 0,
  Relative = 1,
  Grouped = 2,
}

/** What an effect looks like. Lengths are units of the screen, angles degrees counter-clockwise, times seconds. */
export interface ParticleSettings {
  /** The most that are there at once. */
  total: number;
  life: Spread;
  /** New ones a second. */
  rate: number;
  /** For how long new ones come; below 0 for ever. */
  duration: number;
  blend: Blend;
  startColor: ColorSpread;
  endColor: ColorSpread;
  startSize: Spread;
  endSize: Spread;
  startSpin: Spread;
  endSpin: Spread;
  positionType: PositionType;
  /** How far from the middle they begin, at most. */
  area: readonly [x: number, y: number];
  /** Where they set off to. */
  angle: Spread;
  /** Without one they stay where they began. */
  motion?: Flight | Orbit;
}
