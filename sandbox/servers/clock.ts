/** The time that the servers live in: the machine's, or one that a test advances. */
export interface ServerClock {
  /** Milliseconds since 1970. */
  now(): number;
  /** Calls back once; the answer cancels it. */
  after(milliseconds: number, callback: () => void): () => void;
}

export const machineClock: ServerClock = {
  now: () => Date.now(),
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
