import type { Point, Touch } from "#engine";
import { screenPoint } from "./uiContext";

/**
 * A finger's speed is measured over this many milliseconds before it is lifted. If it rested that long, the speed is 0.
 */
const SAMPLE_WINDOW_MS = 100;
/** Highest speed that is measured for a finger, in units per second. Anything faster counts as this. */
const MAX_SPEED = 4000;

/** Measures the speed of a finger when it is lifted. */
export class FingerSpeed {
  private samples: (Point & { time: number })[] = [];

  follow(touch: Touch) {
    this.samples.push({ ...screenPoint(touch), time: touch.time });
    if (this.samples.length > 20) this.samples.shift();
  }

  /** Returns the finger's speed in units per second. `time` is when the finger was lifted. */
  at(time: number): Point {
    const recent = this.samples.filter((sample) => time - sample.time < SAMPLE_WINDOW_MS);
    const [first, last] = [recent[0], recent.at(-1)];
    if (!first || !last || last.time === first.time) return { x: 0, y: 0 };
    const speed = (distance: number) =>
      Math.max(-MAX_SPEED, Math.min((distance * 1000) / (last.time - first.time), MAX_SPEED));
    return { x: speed(last.x - first.x), y: speed(last.y - first.y) };
  }
}
