/** No two of these gifts have the same id, because an item's `giftSource` lists the ids of both kinds together. */

import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { opensAt } from "../../balance";
import { amountOf, itemAmount } from "../../currenciesAndMaterials";
import { fragments } from "../Appearance/appearanceCatalogue";
import { BOX_CODE } from "../Bag/boxFormat";
import { ITEM_CODE } from "../Bag/itemRows";
import { daysOfIncome, diamonds, type Gift, gift, openFromChapter } from "./giftFormat";

/**
 * In the table, the number after the name is the price in yuan; 0 means that the gift is free or
 * paid for with `cost`. The fragment gifts take their ids from 505 upwards and have to end before
 * 510, which is used by the next row. The second fragment, with i = 1, gets id 506, costs 200
 * diamonds and opens 30 chapters after gifts do.
 */
const { DailyGift, WeekGift } = ActivityType;

/**
 * For rows with price 0, since `cost` only counts then. The limit stays at the default of 1 unless
 * the row sets its own: 702 costs 100 diamonds and has limit 2, so buying both takes 200.
 */
const costs = (amount: number): Partial<Gift> => ({ cost: [diamonds(amount)], bg: "waterBand" });
/**
 * Sets neither price nor cost, so only the default limit of 1 keeps the player from taking the
 * gift again before it is restocked.
 */
const free: Partial<Gift> = { bg: "jadeBand" };
/**
 * The price itself stands in the row. Without an argument the chapter is 0, which
 * `openFromChapter` raises to `opensAt.gifts`, the same lock that `gift` sets by default. The
 * limit of 2 replaces the default of 1.
 */
const paid = (chapter = 0): Partial<Gift> => ({ ...openFromChapter(chapter), bg: "goldBand", limit: 2 });

// biome-ignore format: a table
export const limitedGifts = [
  gift(DailyGift, 701, "晨起一盏茶", 0, [itemAmount(BOX_CODE.redPacket), amountOf("stamina", 30)], free),
  gift(DailyGift, 702, "添一把柴", 0, [amountOf("stamina", 120), amountOf("furnaceHaste", 1)], { ...costs(100), limit: 2 }),
  gift(DailyGift, 703, "法术小礼", 6, [diamonds(60), daysOfIncome("skillTickets", 0.5)], paid()),
  gift(DailyGift, 704, "同伴小礼", 6, [diamonds(60), daysOfIncome("petTickets", 0.5)], paid()),
  gift(DailyGift, 705, "再挖几锹", 0, [itemAmount(ITEM_CODE.shovel, 20)], { ...costs(30), ...openFromChapter(opensAt.mine), limit: 2 }),

  gift(WeekGift, 501, "每周问候", 0, [itemAmount(BOX_CODE.charm), diamonds(50)], free),
  gift(WeekGift, 502, "炉边闲话", 0, [itemAmount(BOX_CODE.furnace)], costs(300)),
  gift(WeekGift, 503, "闭关行囊", 0, [itemAmount(BOX_CODE.retreat)], { ...costs(300), ...openFromChapter(opensAt.research) }),
  gift(WeekGift, 504, "行脚商来了", 0, [itemAmount(BOX_CODE.pedlar, 3)], { ...costs(200), ...openFromChapter(opensAt.backDecoration) }),
  ...fragments.map(({ code, name }, i) =>
    gift(WeekGift, 505 + i, name, 0, [itemAmount(code, 10)], { ...costs(150 + 50 * i), ...openFromChapter(opensAt.gifts + 30 * i), limit: 2 }),
  ),
  gift(WeekGift, 510, "师门来信", 0, [itemAmount(BOX_CODE.newcomer)], costs(100)),
  gift(WeekGift, 511, "培元周礼", 18, [daysOfIncome("heroPills", 1), daysOfIncome("stamina", 0.5)], paid()),
  gift(WeekGift, 512, "坐骑周礼", 18, [daysOfIncome("mountFeed", 1), daysOfIncome("tamingItems", 1)], paid()),
  gift(WeekGift, 513, "法宝周礼", 18, [diamonds(180), daysOfIncome("ore", 1.5)], paid()),
  gift(WeekGift, 514, "宝物周礼", 18, [diamonds(180), daysOfIncome("oldCoins", 1.5)], paid()),
  gift(WeekGift, 515, "战旗周礼", 18, [diamonds(180), daysOfIncome("contractPoints", 1.5)], paid(opensAt.contract)),
  gift(WeekGift, 516, "修炼周礼", 18, [daysOfIncome("crystals", 1), daysOfIncome("researchHaste", 1)], paid(opensAt.research)),
  gift(WeekGift, 517, "洗炼周礼", 18, [daysOfIncome("washStones", 1), daysOfIncome("washLocks", 1)], paid(opensAt.washing)),
  gift(WeekGift, 518, "背饰周礼", 18, [diamonds(180), daysOfIncome("feathers", 1.5)], paid(opensAt.backDecoration)),
  gift(WeekGift, 519, "渡劫周礼", 18, [diamonds(180), daysOfIncome("essence", 1.5)], paid(opensAt.breakthrough)),
  gift(WeekGift, 520, "战魂周礼", 30, [daysOfIncome("wishItems", 1.5), daysOfIncome("spiritDust", 1.5)], paid(opensAt.spirits)),
  gift(WeekGift, 521, "仙器周礼", 30, [daysOfIncome("magicTickets", 1.5), daysOfIncome("magicDust", 1.5)], paid(opensAt.magicEquipment)),
];
