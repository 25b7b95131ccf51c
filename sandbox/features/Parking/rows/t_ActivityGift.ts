/*
 * Builds the wares of the parking shop, all paid in `spiritFire` and limited in number. Three
 * fixed wares bring their own price and limit; the others are the materials of a day's income at
 * `CHAPTER`. Both groups pass through `ware`, and their ids stay apart as long as there are fewer
 * than `MATERIALS` fixed wares.
 */
import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { dailyIncomeFrom, firstDropChapter, type Material } from "../../../balance";
import { amountOf, goods, itemAmount } from "../../../currenciesAndMaterials";
import { gift, openFromChapter } from "../../Gift/giftFormat";
import { MANURE, PLANTS } from "../../Manor/gardenBalance";

/** Ids from here on are materials, which the client lists in a group of their own. */
const MATERIALS = 100;
/** Materials are sold in the amounts that fit this chapter. */
const CHAPTER = 140;
/**
 * All materials cost the same, because their amounts already differ with the daily income.
 */
const PRICE = 15_000;
const WEEKLY_LIMIT = 7;

const weekly = [
  { thing: itemAmount(PLANTS[2].seed), name: "高级种子", price: 4000, limit: 7 },
  { thing: itemAmount(MANURE.fine), name: "精制肥料", price: 2000, limit: 14 },
  { thing: amountOf("resetFragments", 1), name: "重置券残页", price: 20_000, limit: 1 },
];

const ware = (id: number, name: string, thing: (typeof weekly)[0]["thing"], price: number, limit: number) =>
  gift(ActivityType.ParkingShop, id, name, 0, [thing], {
    cost: [amountOf("spiritFire", price)],
    limit,
    buyType: 2,
  });

export default [
  ...weekly.map(({ thing, name, price, limit }, i) => ware(i + 1, name, thing, price, limit)),
  ...dailyIncomeFrom("parking", CHAPTER).map(({ material, amount }, i) => {
    // The cast has no effect at run time: gems or elixirs in the income would still get a row.
    const good = material as Exclude<Material, "gems" | "elixirs">;
    const row = ware(MATERIALS + i, goods[good].name, amountOf(good, amount), PRICE, WEEKLY_LIMIT);
    return { ...row, ...openFromChapter(firstDropChapter(material)) };
  }),
];
