/*
 * Checks with fake timers that `importCode` gives up on a hanging import and restarts the client
 * once.
 */
import { expect, test, vi } from "vitest";
import { host } from "#host";
import { globals } from "./globals";
import { importCode } from "./importCode";

test("an import that never ends restarts the client, also while no frames are drawn", async () => {
  vi.useFakeTimers();
  const restart = vi.spyOn(host, "restart").mockImplementation(() => {});
  globals.downloadCode = () => Promise.resolve(true);
  void importCode(() => new Promise(() => {}));
  // With no preload links, the waits are 20 s for an answer, 30 s for the start and 10 s for
  // cached code: exactly 60 s.
  await vi.advanceTimersByTimeAsync(60_000);
  expect(restart).toHaveBeenCalledOnce();
});
