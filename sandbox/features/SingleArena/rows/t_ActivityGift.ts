import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { opensAt } from "../../../balance";
import { amountOf, itemAmount } from "../../../currenciesAndMaterials";
import { gift, openFromChapter } from "../../Gift/giftFormat";
import { robe, titles } from "../titlesAndRobe";

enum Limit {
  Week = 2,
  Season = 3,
}

/**
 * Prices in arena points. A day's points from the server's own arena pay for the reroll locks (`washLocks`) that it
 * should give per day. Those from the cross-server arenas pay for some additional tickets, and after a month for the
 * robe.
 */
// biome-ignore format: a table
const wares = [
  { resource: amountOf("washLocks", 1), name: "洗炼锁", price: 100, limit: 10, buyType: Limit.Week, chapter: opensAt.washing },
  { resource: amountOf("resetFragments", 1), name: "重置券残页", price: 50, limit: 3, buyType: Limit.Week, chapter: 0 },
  { resource: amountOf("careerResets", 1), name: "职业重置券", price: 400, limit: 1, buyType: Limit.Season, chapter: 0 },
  { resource: itemAmount(titles[2].itemId ?? 0), name: titles[2].name, price: 1500, limit: 1, buyType: Limit.Season, chapter: 0 },
  { resource: amountOf("arenaTickets", 1), name: "本服挑战令", price: 60, limit: 10, buyType: Limit.Week, chapter: opensAt.crossArena },
  { resource: amountOf("ladderTickets", 1), name: "排位挑战令", price: 60, limit: 10, buyType: Limit.Week, chapter: opensAt.arenaLadder },
  { resource: itemAmount(robe.itemId), name: robe.name, price: 6000, limit: 1, buyType: Limit.Season, chapter: 0 },
];

/** Ids of the wares that can't be bought again in later seasons. */
export const LASTING = [titles[2], robe].map(
  (appearance) => 1 + wares.findIndex(({ name }) => name === appearance.name),
);

export default wares.map(({ resource, name, price, limit, buyType, chapter }, i) =>
  gift(ActivityType.CrossQualifyingShop, i + 1, name, 0, [resource], {
    cost: [amountOf("arenaPoints", price)],
    limit,
    buyType,
    ...openFromChapter(chapter),
  }),
);
