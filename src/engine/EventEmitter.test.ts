/*
 * Exercises the emitter through its public methods, recording calls in an array so that both their
 * order and their number are checked. The cases cover changing the listeners during a running
 * event, telling equal listeners apart by target, and a listener that throws.
 */
import { expect, test, vi } from "vitest";
import { EventEmitter } from "./EventEmitter";

test("a listener that is removed during an event isn't called any more, and an added one only from the next event on", () => {
  const emitter = new EventEmitter();
  const calls: string[] = [];
  const late = () => calls.push("late");
  const gone = () => calls.push("gone");
  emitter.on("event", () => {
    calls.push("first");
    // The running `emit` still holds the list with `gone` in it, so skipping it depends on the
    // entry's mark, not on the new list.
    emitter.off("event", gone);
    emitter.on("event", late);
  });
  emitter.on("event", gone);
  emitter.once("event", () => calls.push("once"));
  emitter.emit("event");
  expect(calls.splice(0)).toEqual(["first", "once"]);
  // This call adds `late` a second time, which would show only in a third event.
  emitter.emit("event");
  expect(calls).toEqual(["first", "late"]);
});

test("a listener is called with its target as `this`, and removing one target's listener keeps the others", () => {
  const emitter = new EventEmitter();
  const [one, other] = [{ name: "one" }, { name: "other" }];
  const calls: unknown[] = [];
  function note(this: { name: string }, ...args: unknown[]) {
    calls.push([this.name, ...args]);
  }
  emitter.once("event", note);
  for (const target of [one, other]) emitter.on("event", note, target);
  emitter.off("event", note, one);
  emitter.emit("event", 1, 2);
  emitter.off("event", note);
  // Without a target, `this` is the emitter, which has no `name`.
  expect(calls).toEqual([
    [undefined, 1, 2],
    ["other", 1, 2],
  ]);
  expect([emitter.hasListener("event"), emitter.listenerCount]).toEqual([false, 0]);
});

test("a listener that throws doesn't stop the others", () => {
  const consoleError = vi.spyOn(console, "error").mockImplementation(() => {});
  const emitter = new EventEmitter();
  const listener = vi.fn();
  emitter.on("event", () => {
    throw new Error("on purpose");
  });
  emitter.on("event", listener);
  emitter.emit("event");
  expect([listener.mock.calls.length, consoleError.mock.calls.length]).toEqual([1, 1]);
  consoleError.mockRestore();
});
