/*
 * Plays the grade rules through requests to a test world, once from the first grade upwards and
 * once at the highest. The first test is one long sequence in which each step relies on the state
 * left by the last.
 */
import { expect, test } from "vitest";
import {
  attribute,
  type CounterName,
  FightAttrType,
  grant,
  increaseCounter,
  moneyAmount,
  RecordType,
} from "#rules";
import { TestWorld } from "../../servers/testWorld";

test("a new grade needs finished tasks and takes the qi; unclaimed rewards are paid with it", () => {
  const hero = new TestWorld().enter();
  const { taskId, cost } = hero.player.row("t_Grade", 1);
  const tasks = taskId.map((id) => hero.player.row("t_GradeTask", id));
  const { recordId, reward } = tasks[0];
  // With no task finished, both the reward and the new grade are refused.
  expect(() => hero.request("Duty_GetTaskReward", { recordId })).toThrow("Record_NoReward");
  expect(() => hero.request("Duty_LevelUp", {})).toThrow("Duty_TaskNotFinish");

  for (const { recordType, count } of tasks)
    hero.inTransaction((player) => increaseCounter(player, RecordType[recordType] as CounterName, count));
  const diamonds = hero.ownedAmount("Diamond");
  hero.request("Duty_GetTaskReward", { recordId });
  expect(() => hero.request("Duty_GetTaskReward", { recordId })).toThrow("Record_RewardGot");
  // The tasks are finished now, so the refusal moves on to the missing qi.
  expect(() => hero.request("Duty_LevelUp", {})).toThrow("Duty_NotEnoughExp");

  hero.inTransaction((player) => grant(player, [moneyAmount("Gold", 1e9)], "Test_Panel"));
  let qi = 0;
  // Training may overshoot the cost, so the surplus is expected to remain afterwards.
  while (qi < Number(cost)) {
    hero.request("Role_AttrLevelUp", { id: FightAttrType.hp, level: 3 });
    qi = Number(hero.last("Duty_Expupdate")?.d_exp);
  }
  const attack = hero.inTransaction((player) => attribute(player, "attack"));
  expect(hero.request("Duty_LevelUp", {}).duty).toMatchObject({ level: 2, d_exp: String(qi - Number(cost)) });
  // The balance was read before the first claim: one reward was claimed by hand, the other two
  // came with the grade.
  expect(hero.ownedAmount("Diamond")).toBe(diamonds + 3 * reward[0].amount);
  expect(hero.inTransaction((player) => attribute(player, "attack"))).toBeGreaterThan(attack);
});

test("the highest grade has no tasks and can't be raised", () => {
  const hero = new TestWorld().enter("everything");
  expect(hero.baseData.duty?.records ?? {}).toEqual({});
  expect(() => hero.request("Duty_LevelUp", {})).toThrow("Duty_IsMaxLevel");
});
