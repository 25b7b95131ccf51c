/*
 * Checks the world's clock against a simulated machine whose date can be made wrong while its
 * uptime runs on evenly. Tests alternate visits, pauses, restarts and date errors, then compare
 * the clock's lead over the uptime with the expected one. The state object outlives each restart,
 * so a new clock knows only what `noteChange` stored there.
 */
import { expect, test } from "vitest";
import { ManualClock } from "../ManualClock";
import { WorldStore } from "../WorldStore";
import { DAY_MS, HOUR_MS, MINUTE_MS, SECOND_MS } from "./time";
import { WorldClock } from "./WorldClock";

function begin() {
  const machine = new ManualClock();
  const { state } = new WorldStore(machine);
  let clock = new WorldClock(machine, state);
  const lead = () => clock.now() - machine.uptime();
  /** Somebody plays for `time` ms. Returns how many ms the world's clock is then ahead of the right date. */
  const play = (time: number) => {
    for (let part = 0; part < 10; part++) {
      const before = clock.now();
      clock.noteChange(true);
      machine.advance(time / 10);
      expect(clock.now()).toBeGreaterThanOrEqual(before);
    }
    // Drops the clock's offset, so the lead returned below is already worked out from the date
    // again.
    clock.noteChange(false);
    return lead();
  };
  const restart = (wrongBy: number) => {
    machine.wrongBy = wrongBy;
    clock = new WorldClock(machine, state);
  };
  return { machine, state, lead, play, restart };
}

test("while somebody plays, a wrong date has no effect, however often it changes", () => {
  const { machine, lead, play } = begin();
  for (const wrongBy of [31 * DAY_MS, -8 * HOUR_MS, -20_000 * DAY_MS, 7 * SECOND_MS]) {
    machine.after(MINUTE_MS, () => {
      machine.wrongBy = wrongBy;
      expect(lead()).toBe(0);
    });
    // The date must be right again before `play` ends: from then on it counts, and a month too
    // much would be taken over.
    machine.after(50 * MINUTE_MS, () => {
      expect(lead()).toBe(0);
      machine.wrongBy = 0;
    });
    expect(play(HOUR_MS)).toBe(0);
  }
});

test("a date that is eight hours ahead at every start, and corrected before anybody enters, has no effect", () => {
  const { machine, lead, play, restart } = begin();
  for (let evening = 0; evening < 5; evening++) {
    restart(8 * HOUR_MS);
    // Reading the clock stores nothing, so this wrong time leaves no trace once the date is
    // corrected.
    expect(lead()).toBe(8 * HOUR_MS);
    machine.advance(MINUTE_MS);
    machine.wrongBy = 0;
    expect(play(2 * HOUR_MS)).toBe(0);
    machine.advance(22 * HOUR_MS);
  }
});

test.each([10 * HOUR_MS, 30 * MINUTE_MS, 0])(
  "a date four years in the past that is first corrected to within %i ms, and then fully, doesn't change the world's time",
  (missing) => {
    const { play, restart } = begin();
    // With 10 hours missing, the third start seems to follow a pause of almost four years. The
    // lead is therefore measured now, as 10 hours, and the clock waits at `latest` instead of
    // adding whole days.
    for (const wrongBy of [0, -4 * 365 * DAY_MS, -missing, 0]) {
      restart(wrongBy);
      expect(play(2 * MINUTE_MS)).toBe(0);
    }
  },
);

test("a world that was played while the date was eight hours ahead is right again after the next night", () => {
  const { machine, lead, play, restart } = begin();
  restart(8 * HOUR_MS);
  expect(play(HOUR_MS)).toBe(8 * HOUR_MS);
  machine.wrongBy = 0;
  expect(play(HOUR_MS)).toBe(8 * HOUR_MS);
  machine.advance(20 * HOUR_MS);
  expect(lead()).toBe(0);
});

test("after a date that was a year ahead is corrected in two steps, the world's time of day is right again", () => {
  const { machine, lead, play, restart } = begin();
  for (const wrongBy of [365 * DAY_MS, 3 * HOUR_MS, 0]) {
    restart(wrongBy);
    play(HOUR_MS);
  }
  machine.advance(20 * HOUR_MS);
  // The second start leads by 365 days and 3 hours. Rounding drops the 3 hours, which the clock
  // has waited out during the pause.
  expect(lead()).toBe(365 * DAY_MS);
});

test.each([
  [2 * HOUR_MS, 22 * HOUR_MS],
  [5 * MINUTE_MS, DAY_MS - 5 * MINUTE_MS],
  [5 * MINUTE_MS, 3 * DAY_MS + HOUR_MS],
])(
  "a world that was played while the date was a month ahead doesn't stand still afterwards (visits of %i ms, pauses of %i ms)",
  (visit, pause) => {
    const { machine, play, restart } = begin();
    restart(31 * DAY_MS);
    play(HOUR_MS);
    // Measured after a pause of 22 hours, the lead would round to 30 days and the clock would
    // stand still. Measured at the last change, it stays 31.
    for (let evening = 0; evening < 5; evening++) {
      restart(0);
      expect(play(visit)).toBe(31 * DAY_MS);
      machine.advance(pause);
    }
  },
);

test("time passes during an absence that is shorter than the date was ahead", () => {
  const { machine, lead, play, restart } = begin();
  restart(2 * DAY_MS);
  play(HOUR_MS);
  restart(0);
  expect(play(HOUR_MS)).toBe(2 * DAY_MS);
  machine.advance(30 * HOUR_MS);
  expect(lead()).toBe(2 * DAY_MS);
});

test("a time shift by test commands is kept", () => {
  const { machine, state, lead, play, restart } = begin();
  play(MINUTE_MS);
  // Shifts date and uptime alike, so it never counts as a lead to be rounded or waited out.
  state.ahead = 3 * DAY_MS;
  expect(play(HOUR_MS)).toBe(3 * DAY_MS);
  machine.advance(10 * DAY_MS);
  expect(lead()).toBe(3 * DAY_MS);
  restart(0);
  expect(play(HOUR_MS)).toBe(3 * DAY_MS);
});
