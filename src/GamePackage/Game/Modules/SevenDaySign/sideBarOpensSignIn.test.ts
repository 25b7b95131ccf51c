/*
 * Checks how often the sign-in window opens by itself when the game is started from the host app's
 * side bar. The simulated device reports that start on each return, so the window is due even on a
 * day that is already signed.
 */
import { expect, test } from "vitest";
import { ActivityType, ModelManager } from "#game";
import type { MiniGameAppApi } from "#host";
import { DAY, playing } from "../../../../../tests/client";

/** A start from the host app's side bar. */
const app: MiniGameAppApi = { getLaunchOptionsSync: () => ({ scene: "023040" }) };
const client = playing("oneHour", { device: { kind: "bytedance", isSimulated: true, app } });
const VIEW = "SevenDaySignView";

/**
 * Looks every 0.1 seconds, 60 times, and closes the window whenever it is seen, so a second
 * opening counts as well.
 */
async function countOpenings() {
  let openings = 0;
  for (let glance = 0; glance < 60; glance++) {
    await client.wait(0.1);
    if (!client.isSeen(VIEW)) continue;
    await client.close(VIEW);
    openings++;
  }
  return openings;
}

test("a start from the side bar opens the sign-in once, already signed or not, until the seven days are over", async () => {
  const { SevenDaySign } = ActivityType;
  await client.command("Activity", SevenDaySign, 2);
  await client.comeBack();
  // The sign-in still happens although the window is closed at once: closing doesn't stop the
  // timer.
  expect([await countOpenings(), ModelManager.SevenDaySignModel.status]).toEqual([1, true]);
  await client.comeBack();
  expect(await countOpenings()).toBe(1);
  await client.command("Activity", SevenDaySign, 3);
  await client.comeBack(DAY);
  expect(await countOpenings()).toBe(0);
});
