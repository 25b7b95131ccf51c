/*
 * Checks in a simulated world that rewards for locked features are held back and later arrive by
 * mail. Each test builds its own `TestWorld`, earns a reward too early, moves the clock, and
 * compares owned amounts before and after `winChapter`. That helper also claims the waiting mail,
 * so an amount that stays 0 after it was really held back.
 */
import { expect, test } from "vitest";
import { DAY_MS, HOUR_MS, MINUTE_MS, measure, startOfDay, TestType } from "#rules";
import { opensAt } from "../../balance";
import { amountOf } from "../../currenciesAndMaterials";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { TestWorld } from "../../servers/testWorld";
import { ownedAmounts, readMail, winChapter } from "./testing";

test("a player who is ahead in the tower gets each material once, when the feature that uses it is unlocked, in full", () => {
  const world = new TestWorld();
  const hero = world.enter("somebody");
  hero.inTransaction((player) => fastForwardTo(player, opensAt.tower));
  hero.request("Test_Cmd", { type: TestType.Tower, value1: 100, value2: 0, value3: 0, msg: "" });
  const { reward } = hero.player.row("t_Pata", measure(hero.player, "Tower") + 1);
  const goods = ["ore", "crystals", "essence"] as const;
  // Two days are claimed below, so the expected amount is twice that of the row: 30 ore in the row
  // means 60 in the end. The codes are compared because rewards are lists of code and amount.
  const [ore, crystals, essence] = goods.map(
    (good) => 2 * (reward.find(({ code }) => code === amountOf(good, 0).code)?.amount ?? 0),
  );
  for (const _day of [1, 2]) {
    hero.request("Tower_GetDailyReward", {});
    world.skip(DAY_MS);
  }
  expect(ownedAmounts(hero, ...goods)).toEqual([0, 0, 0]);
  winChapter(hero, opensAt.research - 1);
  expect(ownedAmounts(hero, ...goods)).toEqual([ore, 0, 0]);
  winChapter(hero, opensAt.research);
  expect(ownedAmounts(hero, ...goods)).toEqual([ore, crystals, 0]);
  winChapter(hero, opensAt.breakthrough);
  expect(ownedAmounts(hero, ...goods)).toEqual([ore, crystals, essence]);
});

test("a player who joins a server late gets the bounty boss's feathers when back decorations are unlocked", () => {
  const world = new TestWorld();
  const now = world.enter("founder").player.now();
  // Lands at noon, 14 days after the start of the founder's first day, whatever the time was when
  // the world began.
  world.skip(startOfDay(now) + 14 * DAY_MS + 12 * HOUR_MS - now);
  const hero = world.enter("somebody");
  hero.inTransaction((player) => fastForwardTo(player, opensAt.offerBoss));
  hero.request("Activity_BossReward_GetBattleInfos", {});
  world.skip(MINUTE_MS);
  hero.request("Activity_BossReward_FinishBoss", { score: 1, battleTime: 60_000, num: 1 });
  world.skip(DAY_MS);
  // Claiming all mail first makes the zeros below mean that the goods were held back, not that
  // they lie unread.
  readMail(hero);
  expect(ownedAmounts(hero, "feathers", "backFragments")).toEqual([0, 0]);
  winChapter(hero, opensAt.backDecoration);
  expect(ownedAmounts(hero, "feathers", "backFragments")).not.toContain(0);
});

test("unclaimed rewards of the first week aren't sent before the player can use them", () => {
  const world = new TestWorld();
  world.enter("oneHour");
  world.restart(15 * DAY_MS);
  const hero = world.enter("oneHour");
  // A reply without a list counts as an empty one, so the test then fails at the expectation and
  // not with a type error.
  const { mailList = [] } = hero.request("Mail_GetMail", { page: 1 });
  expect(mailList.map(({ contentParam }) => contentParam?.[0])).toContain("七日目标");
  readMail(hero);
  expect(ownedAmounts(hero, "crystals")).toEqual([0]);
  winChapter(hero, opensAt.research);
  expect(ownedAmounts(hero, "crystals")).not.toContain(0);
});
