import type { Point, Touch } from "#engine";
import { screenPoint } from "./uiContext";

/** Milliseconds that count for a finger's speed; one that rested that long before it left has none. */
const MEMORY = 100;
/** Units a second. */
const FASTEST = 4000;

/** How fast a finger moves when it leaves. */
export class FingerSpeed {
  private places: (Point & { time: number })[] = [];

  follow(touch: Touch) {
    this.places.push({ ...screenPoint(touch), time: touch.time });
    if (this.places.length > 20) this.places.shift();
  }

  /** Units a second; the finger leaves at this time. */
  at(time: number): Point {
    const recent = this.places.filter((place) => time - place.time < MEMORY);
    const [first, last] = [recent[0], recent.at(-1)];
    if (!first || !last || last.time === first.time) return { x: 0, y: 0 };
    const speed = (way: number) =>
      Math.max(-FASTEST, Math.min((way * 1000) / (last.time - first.time), FASTEST));
    return { x: speed(last.x - first.x), y: speed(last.y - first.y) };
  }
}
