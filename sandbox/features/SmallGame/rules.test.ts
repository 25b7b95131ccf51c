/*
 * Sends requests to a test world and compares what the player owns before and after. The event's
 * levels depend on the day and on their order, those of the trial game on their order alone. Both
 * tests pass a level twice, because a repeated report must be accepted without a second reward.
 */
import { expect, test } from "vitest";
import { ActivityType, DAY_MS, itemAmount, moneyAmount, ownedAmount, TestType } from "#rules";
import { TestWorld } from "../../servers/testWorld";
import { TOKEN } from "../EventParts/drawTokens";

const activityType = ActivityType.SmallGame2;

test("a small game's level pays once, and only from its day on", () => {
  const world = new TestWorld();
  const hero = world.enter("everything");
  const pass = (level: number) => hero.request("Activity_SmallGame_Pass", { activityType, level });
  expect(() => pass(1)).toThrow("Active_End");

  hero.request("Test_Cmd", { type: TestType.Activity, value1: activityType, value2: 2 });
  expect(() => pass(2)).toThrow("SmallGame_NoConfig");
  expect(() => pass(0)).toThrow("SmallGame_NoConfig");
  const keys = () => hero.inTransaction((player) => Number(ownedAmount(player, itemAmount(TOKEN.key))));
  const before = keys();
  pass(1);
  pass(1);
  // Level 1 gives 2 keys. Two more would mean that the repetition was paid too.
  expect(keys()).toBe(before + 2);

  // On the second day level 2 is due. Level 3 is next in order then, but its day hasn't come.
  world.skip(DAY_MS);
  pass(2);
  expect(() => pass(3)).toThrow("SmallGame_NoConfig");
});

test("a level of the trial game pays once, after the previous one, and its progress is part of the next login's data", () => {
  const world = new TestWorld();
  const hero = world.enter("fresh");
  const pass = (level: number, gameType = 1001) => hero.request("SmallGame_Pass", { gameType, level });
  const diamonds = () => hero.inTransaction((player) => Number(ownedAmount(player, moneyAmount("Diamond"))));
  const before = diamonds();
  // With nothing passed yet, only level 1 is in range: 0 lies below it, 2 skips it, and 0.5 is no
  // integer.
  for (const level of [0, 2, 0.5]) expect(() => pass(level)).toThrow("SmallGame_NoConfig");
  expect(() => pass(1, 1002)).toThrow("SmallGame_NoConfig");
  pass(1);
  pass(1);
  expect(diamonds()).toBe(before + 10);
  expect(world.enter("fresh").baseData.smallGame?.records[1001]?.levelData).toEqual({ 1: { level: 1 } });
});
