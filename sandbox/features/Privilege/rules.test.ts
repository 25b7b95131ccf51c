/*
 * Tests the cards through a player's requests: daily claims, expiry and upgrades within a chain.
 */
import { expect, test } from "vitest";
import { ActivityType, DAY_MS, HOUR_MS, MINUTE_MS, measure } from "#rules";
import { TestWorld } from "../../servers/testWorld";
import { payFor, priceOf } from "../Recharge/testing";

const { Privilege } = ActivityType;
/**
 * Ids of grades in `cards.ts`; the last three form one chain.
 */
const [MONTH, LIFE, LIFE2, LIFE3] = [2, 3, 302, 303];

test("a privilege card pays once a day and works until it expires, also while the player is offline", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const claim = () => hero.request("Activity_Privilege_GetDayReward", { id: MONTH });
  expect(claim).toThrow("Privilege_NotBuy");
  payFor(hero, Privilege, MONTH);
  claim();
  expect(claim).toThrow("Privilege_DailyRewardHadGot");
  // One minute before the end the card must still pay and still count.
  world.skip(30 * DAY_MS - MINUTE_MS);
  claim();
  expect(hero.inTransaction((player) => measure(player, "CopyNumOne"))).toBe(1);
  // The end passes while the player is away.
  world.restart(HOUR_MS);
  const again = world.enter("oneHour");
  expect([
    again.inTransaction((player) => measure(player, "CopyNumOne")),
    priceOf(again, Privilege, MONTH),
  ]).toEqual([0, 30]);
});

test("a new grade of a privilege card replaces the one before it, and pays no second reward on the same day", () => {
  const hero = new TestWorld().enter("oneHour");
  payFor(hero, Privilege, LIFE);
  hero.request("Activity_Privilege_GetBatchDayReward", {});
  // -1 because grade 3 can't follow grade 1 directly.
  expect(priceOf(hero, Privilege, LIFE3)).toBe(-1);
  payFor(hero, Privilege, LIFE2);
  // 2 and not 3: the old grade's amount is gone, not added.
  expect(hero.inTransaction((player) => measure(player, "QuickFight"))).toBe(2);
  expect(() => priceOf(hero, Privilege, LIFE)).toThrow("BuyGift_GiftTimesDone");
  // The claimed mark moved to the new grade.
  expect(() => hero.request("Activity_Privilege_GetBatchDayReward", {})).toThrow("Common_NotReward");
});
