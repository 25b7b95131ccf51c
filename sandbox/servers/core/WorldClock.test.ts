import { expect, test } from "vitest";
import { ManualClock } from "../ManualClock";
import { Store } from "../Store";
import { DAY_MS, HOUR_MS, MINUTE_MS, SECOND_MS } from "./time";
import { WorldClock } from "./WorldClock";

/** A world clock on a machine whose date can be wrong. */
function begin() {
  const machine = new ManualClock();
  const { state } = new Store(machine);
  let clock = new WorldClock(machine, state);
  /** Lets time pass while the clock is read now and then. Returns how far it is ahead of the right date. */
  const pass = (time: number, isSomebodyThere = true) => {
    for (let part = 0; part < 10; part++) {
      const before = state.latest;
      expect(clock.now(isSomebodyThere)).toBeGreaterThanOrEqual(before);
      machine.advance(time / 10);
    }
    return clock.now(isSomebodyThere) - machine.uptime();
  };
  /** Restarts the servers with a date that is wrong by some milliseconds. */
  const restart = (wrongBy: number) => {
    machine.wrongBy = wrongBy;
    clock = new WorldClock(machine, state);
  };
  return { machine, state, pass, restart };
}

test("while somebody plays, a wrong date has no effect, however often it changes", () => {
  const { machine, pass } = begin();
  pass(MINUTE_MS);
  for (const wrongBy of [31 * DAY_MS, -8 * HOUR_MS, -20_000 * DAY_MS, 7 * SECOND_MS]) {
    machine.wrongBy = wrongBy;
    expect(pass(HOUR_MS)).toBe(0);
    machine.wrongBy = 0;
    expect(pass(MINUTE_MS)).toBe(0);
  }
});

test.each([10 * HOUR_MS, 30 * MINUTE_MS, 0])(
  "a date four years in the past that is first corrected to within %i ms, and then fully, doesn't change the world's time",
  (missing) => {
    const { pass, restart } = begin();
    for (const wrongBy of [0, -4 * 365 * DAY_MS, -missing, 0]) {
      restart(wrongBy);
      expect(pass(2 * MINUTE_MS)).toBe(0);
    }
  },
);

test("a world that was played while the date was eight hours ahead is right again after the next night", () => {
  const { machine, pass, restart } = begin();
  restart(8 * HOUR_MS);
  expect(pass(HOUR_MS)).toBe(8 * HOUR_MS);
  machine.wrongBy = 0;
  expect(pass(HOUR_MS)).toBe(8 * HOUR_MS);
  expect(pass(20 * HOUR_MS, false)).toBe(0);
});

test("a world that was played while the date was a month ahead doesn't stand still afterwards", () => {
  const { pass, restart } = begin();
  restart(31 * DAY_MS);
  pass(HOUR_MS);
  for (let evening = 0; evening < 5; evening++) {
    restart(0);
    expect(pass(2 * HOUR_MS)).toBe(31 * DAY_MS);
    pass(22 * HOUR_MS, false);
  }
});

test("a time shift by test commands is kept", () => {
  const { state, pass, restart } = begin();
  pass(MINUTE_MS);
  state.ahead = 3 * DAY_MS;
  expect(pass(HOUR_MS)).toBe(3 * DAY_MS);
  expect(pass(10 * DAY_MS, false)).toBe(3 * DAY_MS);
  restart(0);
  expect(pass(HOUR_MS)).toBe(3 * DAY_MS);
});
