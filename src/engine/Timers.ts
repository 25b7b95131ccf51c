import { reportError } from "./log";

interface Timer {
  callback: (dt: number) => void;
  interval: number;
  left: number;
  /** Seconds until the timer's next call. */
  wait: number;
  /** Seconds since the timer's last call. */
  since: number;
  paused: boolean;
}

/** Timers in frame time. Each callback runs at most once per frame, and missed calls aren't made up for. */
export class Timers {
  private timers: Timer[] = [];

  /** Adds a timer. If the callback already has one, that is restarted. */
  add(callback: (dt: number) => void, interval: number, count: number, delay = interval, paused = false) {
    this.remove(callback);
    this.timers = [...this.timers, { callback, interval, left: count, wait: delay, since: 0, paused }];
  }

  remove(callback: (dt: number) => void) {
    for (const timer of this.timers) if (timer.callback === callback) timer.left = 0;
    this.timers = this.timers.filter((timer) => timer.left > 0);
  }

  clear() {
    for (const timer of this.timers) timer.left = 0;
    this.timers = [];
  }

  get size() {
    return this.timers.length;
  }

  advance(dt: number) {
    let ended = false;
    for (const timer of this.timers) {
      if (timer.paused || timer.left <= 0) continue;
      timer.since += dt;
      timer.wait -= dt;
      if (timer.wait > EARLY) continue;
      timer.left--;
      timer.wait = Math.max(timer.wait + timer.interval, 0);
      const elapsed = timer.since;
      timer.since = 0;
      try {
        timer.callback(elapsed);
      } catch (error) {
        timer.left = 0;
        reportError("a timer failed and was stopped", error);
      }
      if (timer.left <= 0) ended = true;
    }
    if (ended) this.timers = this.timers.filter((timer) => timer.left > 0);
  }
}

/** Tolerance in seconds: sums of frame times may be slightly below a round number. */
const EARLY = 1e-6;
