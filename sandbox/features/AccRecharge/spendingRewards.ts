/*
 * Lists the rewards of the spending event by total sum and by number of days, and turns both lists
 * into table rows. The short lists at the top are the place to edit; ids and some amounts are
 * computed from them. The gift packs at the end belong to the daily version.
 */
import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { amountOf, coupons, type Good, type ResourceAmount } from "../../currenciesAndMaterials";
import { daysOfIncome, diamonds, gift } from "../Gift/giftFormat";

/** Coupons, which players can also earn, count too. */
// biome-ignore format: a table
const sums: [yuan: number, reward: ResourceAmount[]][] = [
  [6, [diamonds(60), daysOfIncome("skillTickets", 0.1)]],
  [18, [diamonds(100), daysOfIncome("petTickets", 0.2), coupons(1)]],
  [30, [diamonds(150), daysOfIncome("ore", 0.5), coupons(2)]],
  [68, [diamonds(300), daysOfIncome("mountFeed", 1), daysOfIncome("feathers", 1)]],
  [128, [diamonds(500), daysOfIncome("crystals", 2), daysOfIncome("essence", 2)]],
  [328, [diamonds(1200), amountOf("mountFragments", 20), daysOfIncome("skillTickets", 2)]],
  [648, [diamonds(2400), amountOf("weaponFragments", 20), amountOf("backFragments", 20)]],
];

/**
 * Ids follow the order of `sums`: 6 is id 1 and 648 is id 7. Claimed ids are stored for each
 * player, so inserting or reordering lines during an event changes which tier a stored id means.
 */
export const byAmount = sums.map(([num, reward], i) => ({ id: i + 1, num, newPrice: 0, reward }));

const ofDays: [days: number, good: Good][] = [
  [1, "skillTickets"],
  [2, "petTickets"],
  [3, "essence"],
];
/**
 * Both amounts grow with the day: day 3 gives 50 * 3 = 150 diamonds and 10 * 3 = 30 essence.
 */
export const byDays = ofDays.map(([days, good], i) => ({
  id: i + 1,
  days,
  reward: [diamonds(50 * days), amountOf(good, 10 * days)],
}));

// An older, daily version of the event. It never runs in the sandbox, but the client needs its tables.

const { AccRecharge } = ActivityType;
export const DAILY_SUM = 6;
/**
 * Id of the pack that joins the contents of packs 2 and 3: 60 + 180 = 240 diamonds and both kinds
 * of tickets.
 */
export const ALL_AT_ONCE = 4;
export const dailyPacks = [
  gift(AccRecharge, 1, "每日一礼", 0, [diamonds(10)]),
  gift(AccRecharge, 2, "每日小礼", 6, [diamonds(60), daysOfIncome("skillTickets", 0.5)]),
  gift(AccRecharge, 3, "每日大礼", 18, [diamonds(180), daysOfIncome("petTickets", 1.5)]),
  gift(AccRecharge, ALL_AT_ONCE, "一并带走", 18, [
    diamonds(240),
    daysOfIncome("skillTickets", 0.5),
    daysOfIncome("petTickets", 1.5),
  ]),
];
