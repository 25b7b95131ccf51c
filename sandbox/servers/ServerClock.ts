import { uptime } from "node:os";
import { SECOND_MS } from "./core/time";

/** The machine's clock, or one that tests advance. */
export interface ServerClock {
  /** In ms since 1970. The date may be wrong, and jumps when somebody corrects it. */
  now(): number;
  /** In ms since some fixed moment. Corrections of the date don't change it. */
  uptime(): number;
  /** Returns a function that cancels it. */
  after(milliseconds: number, callback: () => void): () => void;
}

/**
 * Milliseconds of the machine's uptime that `performance.now()` doesn't count: before this process was started, and
 * while the machine slept.
 */
let uncounted = 0;

/** Reading the system's uptime is slow, and each request needs the time once or more per player online. */
const UPTIME_CHECK_MS = 10;
let nextUptimeCheck = 0;

export const machineClock: ServerClock = {
  now: () => Date.now(),
  uptime() {
    const counted = performance.now();
    if (counted >= nextUptimeCheck) {
      nextUptimeCheck = counted + UPTIME_CHECK_MS;
      const missing = SECOND_MS * uptime() - counted;
      // A smaller difference may be a rounding error, because some systems report their uptime in whole seconds only.
      if (missing > uncounted + 2 * SECOND_MS) uncounted = missing;
    }
    return counted + uncounted;
  },
  after(milliseconds, callback) {
    const timer = setTimeout(callback, milliseconds).unref();
    return () => clearTimeout(timer);
  },
};
