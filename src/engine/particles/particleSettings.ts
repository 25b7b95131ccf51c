import type { Blend } from "./TrianglesView";

/** `variance`: maximum random deviation in both directions. */
export type Spread = readonly [value: number, variance: number];

/** Each from 0 to 255. */
export type ColorSpread = readonly [red: Spread, green: Spread, blue: Spread, alpha: Spread];

export interface Flight {
  kind: "flight";
  gravity: readonly [x: number, y: number];
  speed: Spread;
  /** Acceleration away from the emitter's centre. */
  radial: Spread;
  /** Acceleration around the emitter's centre, counter-clockwise. */
  tangential: Spread;
  pointsAhead: boolean;
}

/** In a circle or spiral around a random point of `area`. */
export interface Orbit {
  kind: "orbit";
  startRadius: Spread;
  endRadius: Spread;
  /** Degrees per second. */
  turn: Spread;
}

/**
 * How existing particles react when the emitter moves: `Free` ones stay where they are on the screen, `Relative` ones
 * stay in the coordinates of the emitter's parent, `Grouped` ones move along.
 */
export enum PositionType {
  Free = 0,
  Relative = 1,
  Grouped = 2,
}

/** Lengths are in design units, angles in degrees counter-clockwise, times in seconds. */
export interface ParticleSettings {
  /** Maximum number at the same time. */
  total: number;
  life: Spread;
  /** New particles per second. */
  rate: number;
  /** How long new particles are created; negative means forever. */
  duration: number;
  blend: Blend;
  startColor: ColorSpread;
  endColor: ColorSpread;
  startSize: Spread;
  endSize: Spread;
  startSpin: Spread;
  endSpin: Spread;
  positionType: PositionType;
  /** Maximum distance from the emitter's centre at which particles start. For an orbit: at which its centre lies. */
  area: readonly [x: number, y: number];
  /** Direction in which particles start to fly. For an orbit: in which they start, seen from its centre. */
  angle: Spread;
  /** Without it, particles stay where they start. */
  motion?: Flight | Orbit;
}
