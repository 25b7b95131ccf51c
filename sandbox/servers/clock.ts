import { uptime } from "node:os";

/** The time that the servers live in: the machine's, or one that a test advances. */
export interface ServerClock {
  /** Milliseconds since 1970. */
  now(): number;
  /** Calls back once; the answer cancels it. */
  after(milliseconds: number, callback: () => void): () => void;
}

/** In milliseconds: for so long a changed date must stand until it holds, and a change is larger than this. */
const CHANGE = { stands: 600_000, least: 500 };

/**
 * The date, unless somebody changes it while the servers run: that is no time that has passed, and the new date holds only
 * once it has stood for a while. `passed` are the milliseconds since some moment, whatever becomes of the date.
 */
export function steadyDate(date: () => number, passed: () => number) {
  let start = date() - passed();
  let other = { start, since: 0 };
  return () => {
    const time = passed();
    const seen = date() - time;
    const isNear = (one: number) => Math.abs(seen - one) < CHANGE.least;
    if (!isNear(other.start)) other = { start: seen, since: time };
    if (isNear(start) || time - other.since >= CHANGE.stands) start = seen;
    return Math.round(start + time);
  };
}

/** What Node's own time lacks of the machine's: while that sleeps, it stands still. */
let asleep = 1000 * uptime() - performance.now();
function timePassed() {
  const missing = 1000 * uptime() - performance.now();
  // Some machines count whole seconds.
  if (missing > asleep + 2000) asleep = missing;
  return performance.now() + asleep;
}

export const machineClock: ServerClock = {
  now: steadyDate(() => Date.now(), timePassed),
  after(milliseconds, callback) {
    // Servers that only wait for something don't keep the process alive.
    const timer = setTimeout(callback, milliseconds).unref();
    return () => clearTimeout(timer);
  },
};

interface Timer {
  at: number;
  callback: () => void;
}

/** Stands still until somebody advances it. */
export class ManualClock implements ServerClock {
  private timers: Timer[] = [];

  constructor(private time = Date.UTC(2024, 5, 1)) {}

  now() {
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
