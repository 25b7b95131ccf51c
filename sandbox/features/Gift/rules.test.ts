import { expect, test } from "vitest";
import { ActivityType, DAY } from "#rules";
import { TestWorld } from "../../servers/testWorld";
import { SOURCE } from "../Bag/items";
import { limitedGifts } from "./limited";

const { DailyGift, WeekGift } = ActivityType;

test("the day's gifts come back at midnight, the week's on Monday", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const daily = () => hero.ask("Activity_BuyGift", { activityType: DailyGift, id: 701 });
  const weekly = () => hero.ask("Activity_BuyGift", { activityType: WeekGift, id: 501 });
  for (const take of [daily, weekly]) take();
  expect(daily).toThrow("BuyGift_GiftTimesDone");
  world.skip(DAY);
  daily();
  expect(weekly).toThrow("BuyGift_GiftTimesDone");
  world.skip(4 * DAY);
  weekly();
});

test("what sends the player to the limited gifts can be had there without money", () => {
  const { player } = new TestWorld().enter("everything");
  const things = player.rows("t_item").filter(({ source }) => source?.includes(SOURCE.gifts));
  const withoutMoney = limitedGifts.filter(({ price }) => price === 0).flatMap(({ reward }) => reward);
  expect(things.length).toBeGreaterThan(0);
  expect(things.filter(({ code }) => !withoutMoney.some((line) => line.code === code))).toEqual([]);
});
