/*
 * Lists the daily gifts, from a free one upwards. The paid ones, at 1, 3 and 6, hold ten diamonds
 * per unit of price, plus two goods measured in days of income.
 */
import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { daysOfIncome, diamonds, gift } from "../../Gift/giftFormat";

const { DayGift } = ActivityType;

// biome-ignore format: a table
export default [
  gift(DayGift, 1, "每日薄礼", 0, [diamonds(20)]),
  gift(DayGift, 2, "早茶", 1, [diamonds(10), daysOfIncome("stamina", 0.03), daysOfIncome("heroPills", 0.03)]),
  gift(DayGift, 3, "午膳", 3, [diamonds(30), daysOfIncome("skillTickets", 0.1), daysOfIncome("petTickets", 0.1)]),
  gift(DayGift, 4, "夜宴", 6, [diamonds(60), daysOfIncome("mountFeed", 0.2), daysOfIncome("ore", 0.2)]),
];
