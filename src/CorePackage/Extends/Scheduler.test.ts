/*
 * Checks the timers of `Scheduler` by stepping the engine's clock in frames of 0.1 seconds. Timers
 * and time scale are static and shared by all tests, so both are reset after each one.
 */
import { afterEach, expect, test, vi } from "vitest";
import { Clock, Node } from "#engine";
import { Scheduler } from "./Scheduler";
import { UpdateComponent } from "./UpdateComponent";

afterEach(() => {
  Scheduler.unscheduleAll();
  Clock.timeScale = 1;
});

/**
 * Rounding keeps a floating-point remainder in `seconds * 10` from adding a frame.
 */
function advance(seconds: number) {
  for (let frame = 0; frame < Math.round(seconds * 10); frame++) Clock.tick(0.1);
}

test("a timer with a repeat count is called that often, gets the seconds since the last call, and has ended at the last one", () => {
  const calls: [elapsed: string, running: boolean][] = [];
  // The callback can use `handle` because a timer isn't called before a later frame. The last call
  // finds its own entry gone, since the timer is cancelled before the callback runs.
  const handle = Scheduler.schedule(
    (dt) => calls.push([dt.toFixed(1), Scheduler.stack.has(handle.sign)]),
    1,
    3,
  );
  advance(0.9);
  expect(calls).toEqual([]);
  // Time for nine more calls, of which the repeat count allows three.
  advance(9);
  expect(calls).toEqual([
    ["1.0", true],
    ["1.0", true],
    ["1.0", false],
  ]);
});

test("one-time callbacks run once: after their delay, or in a later frame, even if they were scheduled during a frame", () => {
  const frames: Record<string, number> = {};
  const start = Clock.frame;
  Scheduler.scheduleOnce(0.5, () => (frames.delayed = Clock.frame - start));
  Scheduler.scheduleNextFrame(() => (frames.next = Clock.frame - start));
  const scene = new Node();
  scene.becomeScene();
  const component = scene.addComponent(UpdateComponent);
  // Runs during the first frame and destroys its component, so that it schedules only once. The
  // nested callback must wait for frame 2 even if the timers advance later in this same frame.
  component.updateTable.ask = () => {
    component.destroy();
    Scheduler.scheduleNextFrame(() => (frames.nested = Clock.frame - start));
  };
  advance(2);
  // The delay of 0.5 seconds is reached after five frames of 0.1.
  expect(frames).toEqual({ next: 1, nested: 2, delayed: 5 });
});

test("timers follow the game's time scale", () => {
  const tick = vi.fn();
  Scheduler.schedule(tick, 1);
  Clock.timeScale = 2;
  // 5 seconds at double speed are 10 seconds of game time, hence 10 calls.
  advance(5);
  expect(tick).toHaveBeenCalledTimes(10);
});

test("a timer that throws isn't called again, and the others continue", () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const healthy = vi.fn();
  const broken = vi.fn(() => {
    // The mock has already counted the current call here, so the second one throws.
    if (broken.mock.calls.length === 2) throw new Error("broken");
  });
  Scheduler.schedule(broken, 0, 5);
  Scheduler.schedule(healthy, 0, 5);
  advance(1);
  expect(broken).toHaveBeenCalledTimes(2);
  // The healthy timer is due in the same frames as the broken one and still gets all 5 calls.
  expect(healthy).toHaveBeenCalledTimes(5);
  expect(log).toHaveBeenCalledOnce();
  log.mockRestore();
});

test("a lasting timer continues after a call that threw an error", () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const count = vi.fn(() => {
    if (count.mock.calls.length === 1) throw new Error("broken");
  });
  const handle = Scheduler.scheduleLasting(count, 1);
  advance(3);
  Scheduler.unschedule(handle);
  advance(3);
  // One call for each of the first 3 seconds, including the one that threw, and none after
  // cancelling.
  expect(count).toHaveBeenCalledTimes(3);
  expect(log).toHaveBeenCalledOnce();
  log.mockRestore();
});

test("a cancelled timer isn't called, and its old handle never cancels another timer", () => {
  const [cancelled, running] = [vi.fn(), vi.fn()];
  const handle = Scheduler.schedule(cancelled);
  Scheduler.unschedule(handle);
  Scheduler.schedule(running);
  // The new timer has a `sign` of its own, so cancelling the old handle again finds nothing.
  Scheduler.unschedule(handle);
  Scheduler.unschedule(undefined);
  advance(0.2);
  expect([cancelled, running].map(({ mock }) => mock.calls.length)).toEqual([0, 2]);
  Scheduler.unscheduleAll();
  Scheduler.schedule(cancelled);
  // `unscheduleAll` doesn't restart the numbering. Otherwise this old handle could match the new
  // timer.
  Scheduler.unschedule(handle);
  advance(0.1);
  // `cancelled` has now been called once by its second timer, while `running` stays at 2.
  expect([cancelled, running].map(({ mock }) => mock.calls.length)).toEqual([1, 2]);
});
