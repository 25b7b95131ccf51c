/*
 * Checks the debouncing of delayed calls on a clock that the test moves by hand.
 */
import { expect, test, vi } from "vitest";
import { Clock } from "#engine";
import { GlobalUtil } from "./GlobalUtil";

test("several delayed calls with the same key run once, after the last of them", () => {
  const owner = { calls: 0 };
  function call(this: typeof owner) {
    this.calls++;
  }
  for (let count = 0; count < 3; count++) {
    GlobalUtil.delayCallOnce("key", call, owner);
    Clock.tick(0.05);
  }
  GlobalUtil.delayCallOnce("other", vi.fn());
  expect(owner.calls).toBe(0);
  // The last call was made 0.05 seconds ago, so this completes its 0.1.
  Clock.tick(0.05);
  expect(owner.calls).toBe(1);
  Clock.tick(1);
  expect(owner.calls).toBe(1);
});
