import { expect, test } from "vitest";
import { ManualClock } from "../clock";
import { Store, type WorldState } from "../Store";
import { DAY, HOUR, MINUTE, SECOND } from "./calendar";
import { WorldClock } from "./WorldClock";

const WEEK = 7 * DAY;

const start = Date.UTC(2024, 5, 5);

/** A world on a machine whose date can leap. */
function begin(kept: Partial<WorldState> = {}) {
  const machine = new ManualClock(start);
  const { state } = new Store(machine);
  const clock = new WorldClock(machine, Object.assign(state, kept));
  /** So much time goes by, and the clock is looked at now and then. Answers what it has shown since the beginning. */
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

test.each([50 * SECOND, 3 * HOUR, 2 * DAY, 20_000 * DAY])(
  "a date that is %i milliseconds behind for a minute, again and again, costs no time and brings none",
  (behind) => {
    // A year ahead once, and put right.
    for (const lead of [0, 365 * DAY]) {
      const { leap, pass } = begin();
      leap(lead);
      pass(HOUR);
      leap(-lead);
      for (let minutes = 60; minutes < 66; minutes += 2) {
        leap(-behind);
        expect(pass(MINUTE) - lead).toBe((minutes + 1) * MINUTE);
        leap(behind);
        expect(pass(MINUTE) - lead).toBe((minutes + 2) * MINUTE);
      }
    }
  },
);

test("whoever puts the date right by hand may miss it by minutes", () => {
  const { leap, pass } = begin();
  pass(HOUR);
  leap(-DAY);
  pass(MINUTE);
  leap(DAY - 5 * MINUTE);
  expect(pass(MINUTE)).toBe(HOUR + 2 * MINUTE);
});

test("an hour too much stays while somebody is there, and is gone after the next night", () => {
  const { leap, pass } = begin();
  leap(HOUR);
  pass(MINUTE);
  leap(-HOUR);
  expect(pass(5 * HOUR)).toBe(6 * HOUR + MINUTE);
  expect(pass(7 * HOUR, false)).toBe(12 * HOUR + MINUTE);
});

test.each([
  [28, 4],
  [31, 4],
  [365, 52],
])("of %i days too many %i weeks stay, and nobody finds the world standing still", (days, weeks) => {
  const { leap, pass } = begin();
  leap(days * DAY);
  const before = pass(MINUTE);
  leap(-days * DAY - SECOND);
  expect(pass(20 * HOUR, false) - before).toBeGreaterThanOrEqual(10 * HOUR);
  expect(pass(9 * DAY, false)).toBe(weeks * WEEK + 9 * DAY + 20 * HOUR + MINUTE - SECOND);
});

test("the testers' shift stays, but of what an older version has leapt by only whole weeks", () => {
  const shifted = begin({ leads: [0], ahead: 3 * DAY });
  expect(shifted.pass(2 * DAY, false)).toBe(5 * DAY);
  const leapt = begin({ leads: [], ahead: 300 * DAY, latest: start + 300 * DAY });
  expect(leapt.pass(HOUR)).toBe(300 * DAY + HOUR);
  expect(leapt.pass(20 * DAY, false)).toBe(42 * WEEK + 20 * DAY + HOUR);
});
