/** The gifts of a day and of a week. Their ids differ, since an item names both kinds in one list. */

import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { opensAt } from "../../balance";
import { amountOf, things } from "../../catalogue";
import { fragments } from "../Appearance/looks";
import { BOX } from "../Bag/boxes";
import { GENERAL } from "../Bag/items";
import { daysOf, diamonds, from, type Gift, gift } from "./gifts";

/**
 * Ids starting with 7 are daily gifts and those starting with 5 weekly ones. The fragments are
 * numbered by their position from 505, so a sixth fragment would take id 510 from the row after
 * them. For the third one, i = 2 gives id 507 and a cost of 150 + 50 * 2 = 250 diamonds.
 */
const { DailyGift, WeekGift } = ActivityType;

/**
 * Rows spread this into their last argument, which `gift` applies after its defaults, so the cost
 * replaces the empty list there. A row that also needs a lock or another limit adds it beside
 * this, as 705 does with 30 diamonds, a chapter and limit 2.
 */
const costs = (amount: number): Partial<Gift> => ({ cost: [diamonds(amount)], bg: "waterBand" });
/**
 * Changes only the background. What makes these gifts free is price 0 in the row together with the
 * empty default `cost`, so a price put in such a row would make it a paid gift.
 */
const free: Partial<Gift> = { bg: "jadeBand" };
/**
 * For rows with a price in yuan, such as 6 for 703 or 18 for 511. Each can be bought twice per
 * period, while free gifts keep the default limit of 1. Pass a chapter for goods that are of use
 * only once their feature is open, as 515 does with `opensAt.contract`.
 */
const paid = (chapter = 0): Partial<Gift> => ({ ...from(chapter), bg: "goldBand", limit: 2 });

// biome-ignore format: a table
export const limitedGifts = [
  gift(DailyGift, 701, "晨起一盏茶", 0, [things(BOX.redPacket), amountOf("stamina", 30)], free),
  gift(DailyGift, 702, "添一把柴", 0, [amountOf("stamina", 120), amountOf("furnaceHaste", 1)], { ...costs(100), limit: 2 }),
  gift(DailyGift, 703, "法术小礼", 6, [diamonds(60), daysOf("skillTickets", 0.5)], paid()),
  gift(DailyGift, 704, "同伴小礼", 6, [diamonds(60), daysOf("petTickets", 0.5)], paid()),
  gift(DailyGift, 705, "再挖几锹", 0, [things(GENERAL.shovel, 20)], { ...costs(30), ...from(opensAt.mine), limit: 2 }),

  gift(WeekGift, 501, "每周问候", 0, [things(BOX.charm), diamonds(50)], free),
  gift(WeekGift, 502, "炉边闲话", 0, [things(BOX.furnace)], costs(300)),
  gift(WeekGift, 503, "闭关行囊", 0, [things(BOX.retreat)], { ...costs(300), ...from(opensAt.research) }),
  gift(WeekGift, 504, "行脚商来了", 0, [things(BOX.pedlar, 3)], { ...costs(200), ...from(opensAt.backDecoration) }),
  ...fragments.map(({ code, name }, i) =>
    gift(WeekGift, 505 + i, name, 0, [things(code, 10)], { ...costs(150 + 50 * i), ...from(opensAt.gifts + 30 * i), limit: 2 }),
  ),
  gift(WeekGift, 510, "师门来信", 0, [things(BOX.newcomer)], costs(100)),
  gift(WeekGift, 511, "培元周礼", 18, [daysOf("heroPills", 1), daysOf("stamina", 0.5)], paid()),
  gift(WeekGift, 512, "坐骑周礼", 18, [daysOf("mountFeed", 1), daysOf("tamingItems", 1)], paid()),
  gift(WeekGift, 513, "法宝周礼", 18, [diamonds(180), daysOf("ore", 1.5)], paid()),
  gift(WeekGift, 514, "宝物周礼", 18, [diamonds(180), daysOf("oldCoins", 1.5)], paid()),
  gift(WeekGift, 515, "战旗周礼", 18, [diamonds(180), daysOf("contractPoints", 1.5)], paid(opensAt.contract)),
  gift(WeekGift, 516, "修炼周礼", 18, [daysOf("crystals", 1), daysOf("researchHaste", 1)], paid(opensAt.research)),
  gift(WeekGift, 517, "洗炼周礼", 18, [daysOf("washStones", 1), daysOf("washLocks", 1)], paid(opensAt.washing)),
  gift(WeekGift, 518, "背饰周礼", 18, [diamonds(180), daysOf("feathers", 1.5)], paid(opensAt.backDecoration)),
  gift(WeekGift, 519, "渡劫周礼", 18, [diamonds(180), daysOf("essence", 1.5)], paid(opensAt.breakthrough)),
  gift(WeekGift, 520, "战魂周礼", 30, [daysOf("wishItems", 1.5), daysOf("spiritDust", 1.5)], paid(opensAt.spirits)),
  gift(WeekGift, 521, "仙器周礼", 30, [daysOf("magicTickets", 1.5), daysOf("magicDust", 1.5)], paid(opensAt.magicEquipment)),
];
