/*
 * Builds all rows of the gift table: one single starter gift, six chains of three steps each, and
 * the daily and weekly gifts. Chains share their prices and differ in goods, texts and pictures.
 */
import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { opensAt } from "../../../balance";
import { itemAmount } from "../../../currenciesAndMaterials";
import { BOX_CODE } from "../../Bag/boxFormat";
import { ITEM_CODE } from "../../Bag/itemRows";
import type { Price } from "../../Recharge/prices";
import { limitedGifts } from "../dailyAndWeeklyGifts";
import { daysOfIncome, diamonds, type Gift, gift, openFromChapter, Tag } from "../giftFormat";

/**
 * The days are for the whole pack and are split evenly among its materials.
 */
const STEPS: [price: Price, days: number, word: string][] = [
  [6, 0.6, "初"],
  [30, 2.5, "中"],
  [68, 5, "高"],
];

/**
 * The client also offers chains with `mark` 1 or 2 after some chapters. Don't use 3 to 18: it would offer these in a
 * window of the first-purchase offer.
 */
function chain(mark: number, name: string, holds: Parameters<typeof daysOfIncome>[0][], more: Partial<Gift>) {
  return STEPS.map(([price, days, word], i) => {
    // Mark 101 gives the ids 1011, 1012 and 1013. The step takes the last digit, so a chain can
    // have nine steps at most before it runs into the next mark.
    const id = 10 * mark + i + 1;
    // The first step of mark 101 holds 60 diamonds and 0.3 days' income each of stamina and
    // furnaceHaste.
    const reward = [diamonds(10 * price), ...holds.map((good) => daysOfIncome(good, days / holds.length))];
    // The first step has no predecessor; 1012 waits until 1011 is sold out.
    const place = {
      homologousMark: mark,
      preId: i > 0 ? id - 1 : 0,
      tag: i === 0 ? Tag.Recommended : Tag.None,
    };
    // `more` comes last, so a chain can override its tag or the default lock.
    return gift(ActivityType.ResidentGift, id, `${name}·${word}阶`, price, reward, { ...place, ...more });
  });
}

// biome-ignore format: a table
const residentGifts = [
  gift(ActivityType.ResidentGift, 1000, "下山盘缠", 1, [itemAmount(BOX_CODE.newcomer), diamonds(60), itemAmount(ITEM_CODE.voucher, 6)], {
    desc: "山路还长，备足盘缠", sort: 1, giftValue: 0, tag: Tag.Once, bg: "cinnabar", bgIcon: "bundle", float: 1,
  }),
  ...chain(1, "法术礼包", ["skillTickets"], { desc: "多学一式，多一条路", bg: "water", bgIcon: "scrolls" }),
  ...chain(2, "同伴礼包", ["petTickets"], { desc: "山高路远，结伴而行", bg: "jade", bgIcon: "basket" }),
  ...chain(101, "熔炉礼包", ["stamina", "furnaceHaste"], { desc: "炉火不熄，好剑自来", bg: "cinnabar", bgIcon: "brazier" }),
  ...chain(102, "坐骑礼包", ["mountFeed", "tamingItems"], { desc: "喂饱了才跑得远", bg: "gold", bgIcon: "hay" }),
  ...chain(103, "修炼礼包", ["crystals", "researchHaste"], { desc: "一炷香，一重天", bg: "violet", bgIcon: "censer", ...openFromChapter(opensAt.research) }),
  ...chain(104, "战魂礼包", ["wishItems", "spiritDust"], { desc: "点一盏灯，等故人来", bg: "water", bgIcon: "lanterns", ...openFromChapter(opensAt.spirits) }),
];

export default [...residentGifts, ...limitedGifts];
