/*
 * Moves a faked system date by leaps and checks that `deviceTime` never runs backwards and that
 * `deviceDate` ends up where expected.
 */
import { afterEach, expect, test, vi } from "vitest";

afterEach(() => void vi.useRealTimers());

const HOUR = 3600;

test.each([
  ["is set back by an hour", [-HOUR], 0],
  ["is set back by an hour and put right by hand", [-HOUR, HOUR - 20], -20],
  ["is set ahead by an hour and put right", [HOUR, -HOUR], 0],
  ["is corrected by 50 seconds, three times", [-50, -50, -50], 0],
  ["is corrected back and forth", [-50, 50, -50, 50, -50, 50], 0],
  ["is corrected three times and put right at once", [-50, -50, -50, 150], 0],
  ["is corrected back and forth, and the device sleeps for a night", [-50, 50, 8 * HOUR], 8 * HOUR],
])("time goes on as it should when the date %s", async (_case, leaps, more) => {
  vi.useFakeTimers({ toFake: ["Date"] });
  // The module is loaded anew for each case, so that no corrections carry over from the one
  // before.
  vi.resetModules();
  const { deviceDate, deviceTime } = await import("./deviceTime");
  const start = Date.now();
  let latest = deviceTime();
  const pass = (seconds: number) => {
    vi.setSystemTime(Date.now() + 1000 * seconds);
    const now = deviceDate();
    expect(deviceTime()).toBeGreaterThanOrEqual(latest);
    latest = deviceTime();
    return (now - start) / 1000;
  };
  for (const leap of leaps) {
    pass(leap);
    for (let frame = 0; frame < 10; frame++) pass(0.5);
  }
  // Ten steps of half a second follow each leap. After -3600 and +3580 seconds, -20 + 5 * 2 gives
  // -10.
  expect(pass(0)).toBe(more + 5 * leaps.length);
});
