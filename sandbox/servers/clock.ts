import { uptime } from "node:os";
import { SECOND_MS } from "./core/time";

/** The time source of the servers: the machine's clock, or one that tests advance. */
export interface ServerClock {
  /** The date, in milliseconds since 1970. It may be wrong, and jumps when it is corrected. */
  now(): number;
  /** Milliseconds since some fixed moment, whatever happens to the date. */
  uptime(): number;
  /** Calls back once after a delay. Returns a function that cancels it. */
  after(milliseconds: number, callback: () => void): () => void;
}

/** Milliseconds of the machine's uptime that `performance.now()` doesn't count: before this process, and asleep. */
let uncounted = 0;

export const machineClock: ServerClock = {
  now: () => Date.now(),
  uptime() {
    const missing = SECOND_MS * uptime() - performance.now();
    // Some systems report their uptime in whole seconds.
    if (missing > uncounted + 2 * SECOND_MS) uncounted = missing;
    return performance.now() + uncounted;
  },
  after(milliseconds, callback) {
    // A pending timer alone must not keep the process alive.
    const timer = setTimeout(callback, milliseconds).unref();
    return () => clearTimeout(timer);
  },
};
