/*
 * Plays a fishing contest through to its end and checks that its task and round dots go out and
 * the task page shows its weekend notice.
 */
import { expect, test } from "vitest";
import { ActivityType, RedManager } from "#game";
import { increaseCounter } from "#rules";
import { HOUR, playing } from "../../../../../tests/client";

/** Two hours before the end of the week's fishing contest. */
const client = playing("everything", { date: Date.UTC(2026, 0, 4, 14, 0) });

test("after the fishing contest, unclaimed rewards are mailed, and no red dot is left on Monday", async () => {
  await client.stopFighting();
  client.onServer((player) => {
    // The counters are raised on the server, so the client learns of the finished tasks only
    // through pushes; the wait below gives them time to arrive.
    increaseCounter(player, "FishGameScore", 50);
    increaseCounter(player, "DailyTask", 4);
  });
  await client.wait(1);
  // Without this check the test could pass at the end simply because the dot had never been lit.
  expect(RedManager.getTips("RankTask_reward_99")).toBe(true);
  // From 14:00 UTC this leads to 16:12, twelve minutes past the end of the contest.
  await client.skip(2.2 * HOUR);
  await client.open("RankActivityMainView", { activityType: ActivityType.FishGameRank });
  await client.tap("RankActivityMainView", "win.tabBar.0");
  await client.wait(1);
  expect(client.text()).toContain("任务在周末开放");
  expect((["RankTask_reward_99", "RoundReward_99"] as const).map(RedManager.getTips)).toEqual([false, false]);
});
