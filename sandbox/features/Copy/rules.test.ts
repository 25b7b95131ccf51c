/*
 * Sends dungeon requests to a test world with ready-made accounts and checks the replies, pushes,
 * tickets and stored records. Each test builds its own world, so nothing carries over between
 * tests. Within a test the order of requests matters, because tickets and records pass from one to
 * the next.
 */
import { expect, test } from "vitest";
import { ActivityType, DAY_MS, measure, TestType } from "#rules";
import { CopyType } from "../../../src/GamePackage/Configs/GameDefType/CopyType";
import { goods } from "../../currenciesAndMaterials";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { TestWorld } from "../../servers/testWorld";
import { grades } from "../Privilege/cards";
import { stages } from "./dungeons";

const { Copy1, Copy2, Copy4, MountCopy, BossReward } = CopyType;
const TICKET = goods.bossCopyTickets.code;
/**
 * Ids in `grades`, by which `buy` finds a card's price.
 */
const [LIFE_CARD, QUIET_CARD] = [3, 4];

/**
 * A client's report of a fight of 30 seconds. The default damage of 1 is enough for dungeons with
 * levels, because `Copy_GetReward` reads the damage only for the trial dungeon.
 */
const won = (id: number, level: number, damage = "1") => ({ id, level, damage, num: 0, battleTime: 30_000 });

test("a win in a dungeon uses a ticket, pays the table's reward, and both are pushed before the reply", () => {
  const hero = new TestWorld().enter("oneHour");
  // Strong enough for the dungeon's third level.
  hero.inTransaction((player) => fastForwardTo(player, 45));
  const diamonds = hero.ownedAmount("Diamond");
  const { rewardList } = hero.request("Copy_GetReward", won(Copy1, 3, "999999999999999999"));
  expect(rewardList).toMatchObject(hero.player.row("t_Copy", Copy1)[3].rewardList);
  expect(hero.ownedAmount("Diamond") - diamonds).toBe(rewardList?.[0].amount);
  // The account began with two tickets. The replay of level 1 below uses the last one.
  expect(hero.ownedAmount(TICKET)).toBe(1);
  expect(hero.received.indexOf("Copy_PushInfo")).toBeLessThan(hero.received.indexOf("reply"));
  // Winning a lower level again costs a ticket and counts as a run, but must not lower the record
  // of 3.
  hero.request("Copy_GetReward", won(Copy1, 1));
  expect(hero.last("Copy_PushInfo")?.data.copyMap[Copy1].level).toBe(3);
  expect(
    hero.inTransaction((player) => [
      measure(player, "CopyLevel", Copy1),
      measure(player, "CopyTimes", Copy1),
    ]),
  ).toEqual([3, 2]);
  // Level 4 is unlocked by now, so only the missing ticket stops it. The rule raises the record
  // before it asks for the ticket; the 3 read afterwards shows that a refused request leaves no
  // change behind.
  expect(() => hero.request("Copy_GetReward", won(Copy1, 4))).toThrow("ItemNotEnough");
  expect(hero.inTransaction((player) => measure(player, "CopyLevel", Copy1))).toBe(3);
});

// The account of the first case has won level 2, so level 3 would be accepted and 4 is one too
// many.
test.each([
  ["a level that isn't unlocked yet", "oneHour", won(Copy1, 4), "Copy_NotUnlocked"],
  ["a level that doesn't exist", "oneHour", won(Copy1, -1), "Copy_LevelError"],
  ["a dungeon that is locked", "tenMinutes", won(Copy1, 1), "Copy_NotOpen"],
  ["the bounty boss, which has rules of its own,", "everything", won(BossReward, 1), "Copy_NotOpen"],
  ["damage that can't have been dealt", "oneHour", won(Copy4, 20, "9".repeat(20)), "DataError"],
  ["damage that is no number", "oneHour", won(Copy4, 20, "-5"), "ParamError"],
])("in the dungeons, %s pays nothing", (_case, account, report, error) => {
  expect(() => new TestWorld().enter(account).request("Copy_GetReward", report)).toThrow(error);
});

test("a dungeon win over monsters that are far too strong is refused", () => {
  const hero = new TestWorld().enter("oneHour");
  // `value1` of 2 is the command that sets a level. With a record of 99, level 100 counts as
  // unlocked, and the strength of the monsters is what remains to refuse the win.
  hero.request("Test_Cmd", { type: TestType.Copy, value1: 2, value2: Copy2, value3: 99 });
  expect(() => hero.request("Copy_GetReward", won(Copy2, 100))).toThrow("DataError");
  // Tasks may ask for a level in one dungeon, or in any.
  expect(
    hero.inTransaction((player) => [measure(player, "CopyLevel", Copy1), measure(player, "CopyLevel")]),
  ).toEqual([2, 99]);
});

test("only dungeon levels that were won can be swept, for the same reward; videos give two more tickets; the next day refills them up to the limit", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  // The account's record is 2, so level 3 could be fought but not swept.
  expect(() => hero.request("Copy_Sweep", { id: Copy1, level: 3 })).toThrow("Copy_CanNotSweep");
  for (const level of [1, 2]) {
    const { rewardList } = hero.request("Copy_Sweep", { id: Copy1, level });
    expect(rewardList).toMatchObject(hero.player.row("t_Copy", Copy1)[level].rewardList);
  }
  expect([
    hero.ownedAmount(TICKET),
    hero.inTransaction((player) => measure(player, "CopyTimes", Copy1)),
  ]).toEqual([0, 2]);
  // Videos are counted by dungeon: the one for Copy1 doesn't use up any of Copy2's, whose third is
  // refused.
  for (const id of [Copy1, Copy2, Copy2]) hero.request("Copy_GetFreeTicket", { id });
  expect(() => hero.request("Copy_GetFreeTicket", { id: Copy2 })).toThrow("Copy_FreeNumNotEnough");
  world.restart(DAY_MS);
  const again = world.enter("oneHour");
  // A refill tops up and takes nothing away. Copy1 has one ticket from its video and gets one more
  // to reach 2, while the gold tickets are already above the limit and stay at 4.
  expect([again.ownedAmount(TICKET), again.ownedAmount(goods.goldCopyTickets.code)]).toEqual([2, 4]);
  expect(again.baseData.copy?.copyMap[Copy2]).toMatchObject({ freeNum: 0, level: 2 });
});

test("the server determines the stage of the trial dungeon itself, keeps the best damage, and allows sweeping only with the privilege card", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const paid = (damage: string) =>
    hero.request("Copy_GetReward", { ...won(Copy4, 20, damage), num: 50 }).amount;
  // Damage equal to a stage's `healthValue` has finished that stage, so this pays for the next
  // one. The reported level 20 and `num` have no influence.
  expect(paid(stages[2].healthValue)).toBe(stages[3].reward[0].amount);
  // A worse fight is paid by its own damage, here the first stage, while the pushed record keeps
  // the better one.
  expect(paid("0")).toBe(stages[0].reward[0].amount);
  expect(hero.last("Copy_PushInfo")?.data.copyMap[Copy4]).toMatchObject({
    level: 4,
    damage: stages[2].healthValue,
  });
  world.skip(DAY_MS);
  // Damage is already on record here, so the refusal comes from the missing card.
  expect(() => hero.request("Copy_Sweep", { id: Copy4 })).toThrow("Copy_CanNotSweep");
  const buy = (card: number) =>
    hero.request("Test_Cmd", {
      type: TestType.Recharge,
      value1: ActivityType.Privilege,
      value2: grades.filter(({ id }) => id === card)[0].price,
      msg: `0_${ActivityType.Privilege}_${card}`,
    });
  buy(LIFE_CARD);
  expect(hero.request("Copy_Sweep", { id: Copy4 }).amount).toBe(stages[3].reward[0].amount);
  // Another card doesn't add the life card's tickets again.
  buy(QUIET_CARD);
  // The daily 2 and the life card's 1.
  expect(hero.ownedAmount(goods.goldCopyTickets.code)).toBe(3);
  world.skip(DAY_MS);
  // The next day fills up to 3 again instead of adding 3 to what is left.
  expect(hero.ownedAmount(goods.goldCopyTickets.code)).toBe(3);
});

test("the mount dungeon offers three different skills after each wave but the last, and one-time skills only once", () => {
  const hero = new TestWorld().enter("oneHour");
  const { fightId } = hero.player.row("t_Copy", MountCopy)[1];
  // Counts the waves by the fight row's own columns, while the rule makes its offers from
  // MOUNT_WAVES, so a difference between the two shows up here.
  const waves = Object.keys(hero.player.row("t_fight", fightId)).filter((name) =>
    name.startsWith("mosterId"),
  );
  // The offers are random, and a single draw could keep the rules by chance.
  for (let fight = 0; fight < 20; fight++) {
    const { skills } = hero.request("Copy_GetMountCopyRandomSkills", {});
    expect(skills).toHaveLength(3 * (waves.length - 1));
    // The reply is one flat list in which three ids in a row form one offer.
    for (let at = 0; at < skills.length; at += 3) expect(new Set(skills.slice(at, at + 3)).size).toBe(3);
    // Skills with a `trigger` are the ones that may be offered only once in a fight.
    const rules = skills.filter((id) => hero.player.row("t_skill", id).trigger);
    expect(new Set(rules).size).toBe(rules.length);
  }
});
