/*
 * Drives LoadingScreen with a hand-advanced clock and simulated touches, checking when its
 * messages appear and disappear. The screen is static state, so it is hidden after each test.
 */
import { afterEach, expect, test, vi } from "vitest";
import { Clock, type Node } from "#engine";
import { LoadingScreen } from "./LoadingScreen";
import { retryWithNotice } from "./retryWithNotice";
import { stage } from "./stage";

/**
 * setImmediate runs after the pending promise callbacks, so their effects are visible afterwards.
 */
const settle = () => new Promise((resolve) => setImmediate(resolve));

afterEach(() => LoadingScreen.hide());

async function advance(seconds: number) {
  // Small steps imitate frames, so timers that start others can follow one another.
  for (let left = seconds; left > 0; left -= 0.05) Clock.tick(0.05);
  await settle();
}

test("when the start keeps failing, a tap retries at once, and success removes the message", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const attempt = vi.fn(async () => {});
  // Three failures reach the threshold for the message; the fourth attempt succeeds.
  attempt.mockRejectedValueOnce(1).mockRejectedValueOnce(2).mockRejectedValueOnce(3);
  LoadingScreen.show();
  const done = retryWithNotice("the start", attempt);
  const button = ["loading", "retry", "button"].reduce(
    (node, name) => node.children.find((child) => child.name === name)!,
    stage.scene as Node,
  );
  const tap = () => {
    const { x, y } = button.localToGlobal({ x: 0, y: 0 });
    stage.touches.begin(1, x, y);
    stage.touches.end(1, x, y);
  };
  await settle();
  await advance(0.6);
  // After two failures there is no retry panel yet, so this tap must not cause a third attempt.
  tap();
  await settle();
  expect(attempt).toHaveBeenCalledTimes(2);
  expect(LoadingScreen.message).toBe("");
  await advance(1.1);
  expect(LoadingScreen.message).toContain("正在重新连接");
  // Now the panel is active, and the tap starts the successful attempt without further clock time.
  tap();
  await done;
  expect(LoadingScreen.message).toBe("");
});

test("a slow start shows a message, and the first real screen removes it", async () => {
  LoadingScreen.show();
  // Just below the threshold of 6 seconds; the next step crosses it.
  await advance(5.9);
  expect(LoadingScreen.message).toBe("");
  await advance(0.2);
  expect(LoadingScreen.message).toContain("网络较慢");
  LoadingScreen.showOnlyBackground();
  expect(LoadingScreen.message).toBe("");

  // Here the real screen comes first, so the slow hint must stay cancelled even after 7 seconds.
  LoadingScreen.show();
  LoadingScreen.showOnlyBackground();
  await advance(7);
  expect(LoadingScreen.message).toBe("");
});
