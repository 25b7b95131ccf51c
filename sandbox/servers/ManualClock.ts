/*
 * Keeps a time that stands still until `advance` moves it, which also runs the timers that fall
 * due, before it returns.
 */
import type { ServerClock } from "./ServerClock";

interface Timer {
  at: number;
  callback: () => void;
}

/** For tests, benchmarks and screenshots. */
export class ManualClock implements ServerClock {
  /** Milliseconds by which the simulated machine's date is wrong. */
  wrongBy = 0;
  private timers: Timer[] = [];

  constructor(private time = Date.UTC(2024, 5, 1)) {}

  now() {
    return this.time + this.wrongBy;
  }

  uptime() {
    return this.time;
  }

  after(milliseconds: number, callback: () => void) {
    const timer = { at: this.time + milliseconds, callback };
    this.timers.push(timer);
    return () => {
      this.timers = this.timers.filter((other) => other !== timer);
    };
  }

  advance(milliseconds: number) {
    const end = this.time + milliseconds;
    // Searches anew each time, because a callback may add or cancel timers. With `advance(1000)`,
    // one due at 300 that sets another for 300 later sees that run at 600, too.
    for (;;) {
      let next: Timer | undefined;
      for (const timer of this.timers) if (timer.at <= end && (!next || timer.at < next.at)) next = timer;
      if (!next) break;
      this.timers.splice(this.timers.indexOf(next), 1);
      this.time = next.at;
      next.callback();
    }
    this.time = end;
  }
}
