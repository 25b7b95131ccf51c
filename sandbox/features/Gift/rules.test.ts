/*
 * Checks gift purchases through requests to a test world: when limits are restocked, how buying
 * several at once is counted, and whether the item table's hints about gift sources hold.
 */
import { expect, test } from "vitest";
import { ActivityType, DAY_MS, grant, moneyAmount } from "#rules";
import { goods } from "../../currenciesAndMaterials";
import { TestWorld } from "../../servers/testWorld";
import { SOURCE } from "../Bag/itemRows";
import { limitedGifts } from "./dailyAndWeeklyGifts";

const { DailyGift, DayGift, WeekGift } = ActivityType;

test("daily gifts can be bought again after midnight, weekly ones on Monday", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  // Returns a function, so that the same purchase can be run directly or handed to `expect` to see
  // it refused.
  const take = (activityType: ActivityType, id: number) => () =>
    hero.request("Activity_BuyGift", { activityType, id });
  const daily = [take(DailyGift, 701), take(DayGift, 1)];
  const weekly = take(WeekGift, 501);
  for (const gift of [...daily, weekly]) gift();
  for (const gift of daily) expect(gift).toThrow("BuyGift_GiftTimesDone");
  world.skip(DAY_MS);
  for (const gift of daily) gift();
  expect(weekly).toThrow("BuyGift_GiftTimesDone");
  // Five days have passed by now. This includes a Monday, and the first day doesn't, only if the
  // world's clock starts between Wednesday and Saturday.
  world.skip(4 * DAY_MS);
  weekly();
});

test("buying several gifts at once multiplies price, reward and count", () => {
  const hero = new TestWorld().enter("oneHour");
  hero.inTransaction((player) => grant(player, [moneyAmount("Diamond", 1000)], "Test_Panel"));
  const held = () => [hero.ownedAmount("Diamond"), hero.ownedAmount(goods.furnaceHaste.code)];
  const buy = (num: number) => hero.request("Activity_BuyGift", { activityType: DailyGift, id: 702, num });
  const [diamonds, haste] = held();
  buy(2);
  // Gift 702 costs 100 diamonds and holds one furnaceHaste; two of them also use up its limit of
  // 2.
  expect(held()).toEqual([diamonds - 200, haste + 2]);
  expect(() => buy(1)).toThrow("BuyGift_GiftTimesDone");
});

test("items whose source is the limited gifts can be got there without money", () => {
  const { player } = new TestWorld().enter("everything");
  const items = player.rows("t_item").filter(({ source }) => source?.includes(SOURCE.gifts));
  const withoutMoney = limitedGifts.filter(({ price }) => price === 0).flatMap(({ reward }) => reward);
  // Without this, an empty list would pass the next check.
  expect(items.length).toBeGreaterThan(0);
  expect(items.filter(({ code }) => !withoutMoney.some((resource) => resource.code === code))).toEqual([]);
});
