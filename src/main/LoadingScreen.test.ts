import { expect, test, vi } from "vitest";
import { Clock } from "#engine";
import { insist } from "./insist";
import { LoadingScreen } from "./LoadingScreen";
import { stage } from "./stage";

const settle = () => new Promise((resolve) => setImmediate(resolve));

async function pass(seconds: number) {
  for (let left = seconds; left > 0; left -= 0.05) Clock.tick(0.05);
  await settle();
}

test("when the start keeps failing, a tap makes the next attempt at once, and success takes the message away", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const attempt = vi.fn(async () => {});
  attempt.mockRejectedValueOnce(1).mockRejectedValueOnce(2).mockRejectedValueOnce(3);
  LoadingScreen.show();
  const done = insist("the start", attempt);
  const tap = () => {
    const place = [stage.width / 2, stage.height / 2 - 68] as const;
    stage.touches.begin(1, ...place);
    stage.touches.end(1, ...place);
  };
  await settle();
  await pass(0.6);
  tap();
  await settle();
  expect(attempt).toHaveBeenCalledTimes(2);
  expect(LoadingScreen.message).toBe("");
  await pass(1.1);
  expect(LoadingScreen.message).toContain("正在重新连接");
  tap();
  await done;
  expect(LoadingScreen.message).toBe("");
});
