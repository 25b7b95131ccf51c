import type { Point, Touch } from "#engine";
import { screenPoint } from "./fingers";

/** Before the finger is lifted. If it rested that long, the speed is 0. */
const SAMPLE_WINDOW_MS = 100;
/** Units per second. */
const MAX_SPEED = 4000;

export class FingerSpeed {
  private samples: (Point & { time: number })[] = [];

  follow(touch: Touch) {
    this.samples.push({ ...screenPoint(touch), time: touch.time });
    if (this.samples.length > 20) this.samples.shift();
  }

  /** Units per second. `time`: when the finger was lifted. */
  at(time: number): Point {
    const recent = this.samples.filter((sample) => time - sample.time < SAMPLE_WINDOW_MS);
    const [first, last] = [recent[0], recent.at(-1)];
    if (!first || !last || last.time === first.time) return { x: 0, y: 0 };
    const speed = (distance: number) =>
      Math.max(-MAX_SPEED, Math.min((distance * 1000) / (last.time - first.time), MAX_SPEED));
    return { x: speed(last.x - first.x), y: speed(last.y - first.y) };
  }
}
