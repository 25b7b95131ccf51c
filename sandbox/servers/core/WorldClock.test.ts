import { expect, test } from "vitest";
import { ManualClock } from "../ManualClock";
import { Store } from "../Store";
import type { WorldState } from "../worldState";
import { DAY_MS, HOUR_MS, MINUTE_MS, SECOND_MS } from "./time";
import { WorldClock } from "./WorldClock";

const WEEK = 7 * DAY_MS;

const start = Date.UTC(2024, 5, 5);

/** Creates a world clock on a machine whose date can jump. */
function begin(kept: Partial<WorldState> = {}) {
  const machine = new ManualClock(start);
  const { state } = new Store(machine);
  const clock = new WorldClock(machine, Object.assign(state, kept));
  /** Lets time pass and reads the clock ten times meanwhile. Returns the world's time since the beginning. */
  const pass = (time: number, isSomebodyThere = true) => {
    for (let look = 0; look < 10; look++) {
      machine.advance(time / 10);
      clock.now(isSomebodyThere);
    }
    return clock.now(isSomebodyThere) - start;
  };
  const leap = (by: number) => {
    machine.advance(by);
    clock.now(true);
  };
  return { pass, leap };
}

test.each([50 * SECOND_MS, 3 * HOUR_MS, 2 * DAY_MS, 20_000 * DAY_MS])(
  "a date that is repeatedly %i ms behind for a minute neither stops the world's clock nor moves it forward",
  (behind) => {
    // Tested with and without an earlier date that was a year ahead.
    for (const lead of [0, 365 * DAY_MS]) {
      const { leap, pass } = begin();
      leap(lead);
      pass(HOUR_MS);
      leap(-lead);
      for (let minutes = 60; minutes < 66; minutes += 2) {
        leap(-behind);
        expect(pass(MINUTE_MS) - lead).toBe((minutes + 1) * MINUTE_MS);
        leap(behind);
        expect(pass(MINUTE_MS) - lead).toBe((minutes + 2) * MINUTE_MS);
      }
    }
  },
);

test("a date that is corrected by hand may be some minutes off", () => {
  const { leap, pass } = begin();
  pass(HOUR_MS);
  leap(-DAY_MS);
  pass(MINUTE_MS);
  leap(DAY_MS - 5 * MINUTE_MS);
  expect(pass(MINUTE_MS)).toBe(HOUR_MS + 2 * MINUTE_MS);
});

test("an hour too much stays while somebody is online, and is gone after the next night", () => {
  const { leap, pass } = begin();
  leap(HOUR_MS);
  pass(MINUTE_MS);
  leap(-HOUR_MS);
  expect(pass(5 * HOUR_MS)).toBe(6 * HOUR_MS + MINUTE_MS);
  expect(pass(7 * HOUR_MS, false)).toBe(12 * HOUR_MS + MINUTE_MS);
});

test.each([
  [28, 4],
  [31, 4],
  [365, 52],
])(
  "of a date that was %i days ahead, %i weeks remain; the world's clock never stands still",
  (days, weeks) => {
    const { leap, pass } = begin();
    leap(days * DAY_MS);
    const before = pass(MINUTE_MS);
    leap(-days * DAY_MS - SECOND_MS);
    expect(pass(20 * HOUR_MS, false) - before).toBeGreaterThanOrEqual(10 * HOUR_MS);
    expect(pass(9 * DAY_MS, false)).toBe(weeks * WEEK + 9 * DAY_MS + 20 * HOUR_MS + MINUTE_MS - SECOND_MS);
  },
);

test("a time shift by test commands is kept, but a jump that an older version stored is cut to whole weeks", () => {
  const shifted = begin({ leads: [0], ahead: 3 * DAY_MS });
  expect(shifted.pass(2 * DAY_MS, false)).toBe(5 * DAY_MS);
  const leapt = begin({ leads: [], ahead: 300 * DAY_MS, latest: start + 300 * DAY_MS });
  expect(leapt.pass(HOUR_MS)).toBe(300 * DAY_MS + HOUR_MS);
  expect(leapt.pass(20 * DAY_MS, false)).toBe(42 * WEEK + 20 * DAY_MS + HOUR_MS);
});
