import type { Point, Touch } from "#engine";
import { screenPoint } from "./uiContext";

/**
 * A finger's speed is measured over this many milliseconds before it is lifted. If it rested that long, the speed is 0.
 */
const SAMPLE_WINDOW_MS = 100;
/** Highest speed that is measured for a finger, in units per second. Anything faster counts as this. */
const FASTEST = 4000;

/** Measures the speed of a finger when it is lifted. */
export class FingerSpeed {
  private places: (Point & { time: number })[] = [];

  follow(touch: Touch) {
    this.places.push({ ...screenPoint(touch), time: touch.time });
    if (this.places.length > 20) this.places.shift();
  }

  /** Returns the finger's speed in units per second. `time` is when the finger was lifted. */
  at(time: number): Point {
    const recent = this.places.filter((place) => time - place.time < SAMPLE_WINDOW_MS);
    const [first, last] = [recent[0], recent.at(-1)];
    if (!first || !last || last.time === first.time) return { x: 0, y: 0 };
    const speed = (distance: number) =>
      Math.max(-FASTEST, Math.min((distance * 1000) / (last.time - first.time), FASTEST));
    return { x: speed(last.x - first.x), y: speed(last.y - first.y) };
  }
}
