import { uptime } from "node:os";

/** The time source of the servers: the machine's clock, or one that tests advance. */
export interface ServerClock {
  /** Milliseconds since 1970. */
  now(): number;
  /** Calls back once after a delay. Returns a function that cancels it. */
  after(milliseconds: number, callback: () => void): () => void;
}

/**
 * Milliseconds: a changed date is only accepted after it has lasted for `stands`. Differences below `least` aren't
 * changes.
 */
const DATE_CHANGE_MS = { stands: 600_000, least: 500 };

/**
 * Returns a date that doesn't jump when somebody changes the machine's date. A new date is accepted only after some
 * minutes. `passed` returns the milliseconds since any fixed moment, independent of the date.
 */
export function steadyDate(date: () => number, passed: () => number) {
  let start = date() - passed();
  let other = { start, since: 0 };
  return () => {
    const time = passed();
    const seen = date() - time;
    const isNear = (one: number) => Math.abs(seen - one) < DATE_CHANGE_MS.least;
    if (!isNear(other.start)) other = { start: seen, since: time };
    if (isNear(start) || time - other.since >= DATE_CHANGE_MS.stands) start = seen;
    return Math.round(start + time);
  };
}

/** Milliseconds that the machine has slept, during which Node's own timer stands still. */
let asleep = 0;
function timePassed() {
  const missing = 1000 * uptime() - performance.now();
  // Two seconds of tolerance, because some machines report their uptime in whole seconds.
  if (missing > asleep + 2000) asleep = missing;
  return performance.now() + asleep;
}

// Created when it is first read: pages that take pictures load this file too, and have no `uptime`.
let machineDate: (() => number) | undefined;

export const machineClock: ServerClock = {
  now() {
    machineDate ??= steadyDate(() => Date.now(), timePassed);
    return machineDate();
  },
  after(milliseconds, callback) {
    // A pending timer alone must not keep the process alive.
    const timer = setTimeout(callback, milliseconds).unref();
    return () => clearTimeout(timer);
  },
};
