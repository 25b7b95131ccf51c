import type { Bone, Motion, MotionKey } from "../figures/boneAnimation";
import { type Figure, image } from "../figures/figure";

/** At one moment. If omitted, `scale` and `alpha` are 1, and the others 0. */
export interface LightState {
  x?: number;
  y?: number;
  turn?: number;
  scale?: number | [x: number, y: number];
  alpha?: number;
}

/** A drawing around (0, 0). `share`: of its duration, from 0 to 1. */
export interface Light {
  drawing: string;
  at: (share: number) => LightState;
}

export interface EffectAnimation {
  seconds: number;
  lights: Light[];
  /** Stored poses per second; 20 by default. Fast movements need more. */
  rate?: number;
  /** `at`: share (0 to 1) of the duration. */
  events?: { at: number; name: string }[];
}

export const effectAnimation = (seconds: number, ...lights: Light[][]): EffectAnimation => ({
  seconds,
  lights: lights.flat(),
});

/** Where the client can attach its own objects. They are in front of all lights. */
type Slots = Record<string, [x: number, y: number]>;

/** Each animation has lights of its own, which are invisible while another one plays. */
export function effect(shows: Record<string, EffectAnimation>, slots: Slots = {}): Figure {
  const bones: Bone[] = [{ name: "root", x: 0, y: 0, angle: 0 }];
  const parts: Figure["parts"] = [];
  const animations: Figure["animations"] = {};
  const addSlot = (slot: string, [x, y]: [number, number], alpha: number, drawing?: string) => {
    bones.push({ name: slot, parent: "root", x, y, angle: 0 });
    parts.push({ slot, alpha, image: drawing ? image(drawing) : undefined });
  };

  for (const [name, { seconds, lights, rate = 20, events = [] }] of Object.entries(shows)) {
    const motion: Motion = {
      duration: seconds,
      loop: false,
      tracks: {},
      alphas: {},
      events: events.map(({ at, name }) => ({ at: at * seconds, name })),
    };
    lights.forEach(({ drawing, at }, i) => {
      const slot = `${name}_${i}`;
      addSlot(slot, [0, 0], 0, drawing);
      const keys = (read: (state: LightState) => number[]): MotionKey[] =>
        sampleStates(seconds, rate, at).map(([time, state]) => ({
          at: time,
          values: read(state),
          ease: "linear",
        }));
      motion.tracks[slot] = {
        rotate: keys(({ turn = 0 }) => [turn]),
        translate: keys(({ x = 0, y = 0 }) => [x, y]),
        scale: keys(({ scale = 1 }) => (typeof scale === "number" ? [scale, scale] : scale)),
      };
      motion.alphas[slot] = keys(({ alpha = 1 }) => [Math.min(1, Math.max(0, alpha))]);
    });
    animations[name] = motion;
  }
  for (const [slot, place] of Object.entries({ stack_point: [0, 0] as [number, number], ...slots })) {
    addSlot(slot, place, 1);
  }
  return { bones, parts, animations, skins: {}, scale: 1, density: 1 };
}

function sampleStates(seconds: number, rate: number, at: Light["at"]) {
  const steps = Math.ceil(seconds * rate);
  return Array.from({ length: steps + 1 }, (_, i): [number, LightState] => [
    (i / steps) * seconds,
    at(i / steps),
  ]);
}
