/*
 * Checks in a test world that finished tasks give points, and that these open exactly the chests
 * they reach, once.
 */
import { expect, test } from "vitest";
import { ActivityType, DAY_MS } from "#rules";
import { TestWorld } from "../../servers/testWorld";

test("each chest of the seven-day tasks opens once, when the player has enough points", () => {
  const world = new TestWorld();
  const hero = world.enter("everything");
  // Three days later it is the fourth day, so the tasks of four days can be claimed.
  world.skip(3 * DAY_MS);
  const activityType = ActivityType.SevenDayTask;
  const open = () => hero.request("Activity_SevenDayTask_GetProcessReward", { activityType, id: 0 });
  // Without points no chest is due, which gives the same refusal as chests that were opened
  // before.
  expect(open).toThrow("SevenDayTask_ProcessRewardHadGot");
  // One request claims all finished tasks; the rule doesn't read `taskId`.
  hero.request("Activity_SevenDayTask_GetTaskReward", { activityType, taskId: 0 });
  const { point = 0 } = hero.last("Activity_UpdateData")?.sevenDayTask ?? {};
  open();
  const { reward } = hero.last("Activity_UpdateData")?.sevenDayTask ?? {};
  const chests = hero.player.rows("t_SevenStage").map(({ num }) => num);
  // The opened chests are recorded by the points they need, so both lists can be compared
  // directly.
  expect(reward).toEqual(chests.filter((num) => num <= point));
  expect(open).toThrow("SevenDayTask_ProcessRewardHadGot");
});
