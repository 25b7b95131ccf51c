/*
 * Checks which errors reach the backend, with the globals that a report needs replaced by stubs.
 * The captured listeners are called by hand, and one error is thrown in a frame callback to take
 * the way through the engine.
 */
import { afterEach, expect, test, vi } from "vitest";
import { Clock } from "#engine";
import { reportUncaughtErrors } from "./errorReports";

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test("a release build reports uncaught errors, and those that the client has caught and logged", () => {
  // A release build overwrites `console.warn`; spying on it first lets `restoreAllMocks` put the
  // original back.
  vi.spyOn(console, "warn");
  vi.spyOn(console, "error").mockImplementation(() => {});
  const reportBug = vi.fn();
  vi.stubGlobal("LoadingPHPUtil", { reportBug });
  vi.stubGlobal("BugInfoType", { TS_ERROR: 1 });
  const listeners: Record<string, (event: object) => void> = {};
  vi.stubGlobal("addEventListener", (name: string, listener: (event: object) => void) => {
    listeners[name] = listener;
  });
  reportUncaughtErrors();
  expect(listeners).toEqual({});
  vi.stubGlobal("__IS_RELEASE__", true);
  reportUncaughtErrors();
  const error = new Error("broken");
  listeners.error!({ error });
  const [kind, report, key] = reportBug.mock.calls[0]!;
  expect([kind, key]).toEqual([1, `wx error:broken\n${error.stack}`]);
  expect(Buffer.from(report, "base64").toString()).toContain(key);
  // A plain object, not an `Error`: its `message` and `stack` are enough for a report.
  listeners.unhandledrejection!({ reason: { message: "a host's record", stack: "here" } });
  const stop = Clock.onFrame(() => {
    throw new Error("in a frame");
  });
  Clock.tick(1 / 30);
  stop();
  const keys = reportBug.mock.calls.map(([, , key]) => key.split("\n")[0]);
  expect(keys).toEqual(["wx error:broken", "wx error:a host's record", "wx error:in a frame"]);
});
