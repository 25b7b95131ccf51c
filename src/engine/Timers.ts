import { reportError } from "./errorReporting";

/** Times are in seconds. */
interface Timer {
  callback: (dt: number) => void;
  interval: number;
  callsLeft: number;
  untilNext: number;
  sinceLast: number;
  paused: boolean;
}

/**
 * In frame time. Each callback runs at most once per frame. After a long frame, at most one missed call is made up for.
 */
export class Timers {
  private timers: Timer[] = [];

  add(callback: (dt: number) => void, interval: number, count: number, delay = interval, paused = false) {
    this.remove(callback);
    this.timers = [
      ...this.timers,
      { callback, interval, callsLeft: count, untilNext: delay, sinceLast: 0, paused },
    ];
  }

  remove(callback: (dt: number) => void) {
    for (const timer of this.timers) if (timer.callback === callback) timer.callsLeft = 0;
    this.timers = this.timers.filter((timer) => timer.callsLeft > 0);
  }

  clear() {
    for (const timer of this.timers) timer.callsLeft = 0;
    this.timers = [];
  }

  get size() {
    return this.timers.length;
  }

  advance(dt: number) {
    let ended = false;
    for (const timer of this.timers) {
      if (timer.paused || timer.callsLeft <= 0) continue;
      timer.sinceLast += dt;
      timer.untilNext -= dt;
      if (timer.untilNext > TOLERANCE) continue;
      timer.callsLeft--;
      timer.untilNext = Math.max(timer.untilNext + timer.interval, 0);
      const elapsed = timer.sinceLast;
      timer.sinceLast = 0;
      try {
        timer.callback(elapsed);
      } catch (error) {
        timer.callsLeft = 0;
        reportError("a timer failed and was stopped", error);
      }
      if (timer.callsLeft <= 0) ended = true;
    }
    if (ended) this.timers = this.timers.filter((timer) => timer.callsLeft > 0);
  }
}

/** Seconds that a call may be early, because sums of frame times may be slightly below a round number. */
const TOLERANCE = 1e-6;
