/*
 * Tests the order, the merging of repeated requests and the time limit of the red-dot check queue.
 * The checks write their names to the shared list `ran`, which is emptied before each test, and
 * `Clock.tick` drives the timer by hand.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Scheduler } from "#core";
import { Clock } from "#engine";
import { RedUpdateManager } from "./RedUpdateManager";

let ran: string[];
beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"] });
  ran = [];
  RedUpdateManager.startRedCheck();
});
afterEach(() => {
  RedUpdateManager.clear();
  vi.useRealTimers();
});

/**
 * Both instances share one `redCheck` function, so only the owner tells their requests apart. It
 * also becomes `this` when the check runs.
 */
class Model {
  constructor(private name: string) {}
  redCheck() {
    ran.push(this.name);
  }
}

test("the check of a feature's red dots is queued only once for each owner", () => {
  const [first, second] = [new Model("first"), new Model("second")];
  for (const owner of [first, second, first, second]) RedUpdateManager.regCheck(owner.redCheck, owner);
  Clock.tick(0.02);
  // Accepted again, because running the check has removed its owner from the waiting ones.
  RedUpdateManager.regCheck(first.redCheck, first);
  Clock.tick(0.02);
  expect(ran).toEqual(["first", "second", "first"]);
});

/**
 * `duration` moves the faked date forward, so a check seems to take that many milliseconds without
 * a real wait.
 */
function check(name: string, duration = 0) {
  return () => {
    ran.push(name);
    vi.setSystemTime(Date.now() + duration);
  };
}

test("urgent red-dot checks run first, and one tick runs no longer than its time limit", () => {
  RedUpdateManager.regCheck(check("low"), null, 1);
  RedUpdateManager.regCheck(check("middle", 20), null);
  RedUpdateManager.regCheck(check("high 1", 10), null, 3);
  RedUpdateManager.regCheck(check("high 2", 10), null, 3);
  // After both high checks 20 ms of the 33 are used, so "middle" still starts. At 40 ms the loop
  // ends and "low" is left for the next tick.
  Clock.tick(0.02);
  expect(ran).toEqual(["high 1", "high 2", "middle"]);
  Clock.tick(0.02);
  expect(ran).toContain("low");
});

test("a red-dot check may queue itself again, and a failing check doesn't stop the others", () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const repeated = vi.fn(() => {
    // Queued before the throw, and possible because a check stops counting as waiting just before
    // it runs.
    if (repeated.mock.calls.length < 3) RedUpdateManager.regCheck(repeated, null);
    throw new Error("broken");
  });
  RedUpdateManager.regCheck(repeated, null);
  RedUpdateManager.regCheck(check("other"), null);
  Clock.tick(0.02);
  expect(repeated).toHaveBeenCalledTimes(3);
  expect(ran).toEqual(["other"]);
  log.mockRestore();
});

test("a restart clears the queue of red-dot checks and leaves one timer running", () => {
  const waiting = check("waiting");
  RedUpdateManager.regCheck(waiting, null);
  RedUpdateManager.clear();
  RedUpdateManager.startRedCheck();
  RedUpdateManager.startRedCheck();
  expect(Scheduler.stack.size).toBe(1);
  Clock.tick(0.02);
  expect(ran).toEqual([]);
  // The same function and owner as before: if `clear` had emptied only the queues, this request
  // would be dropped as a repeat.
  RedUpdateManager.regCheck(waiting, null);
  Clock.tick(0.02);
  expect(ran).toEqual(["waiting"]);
});
