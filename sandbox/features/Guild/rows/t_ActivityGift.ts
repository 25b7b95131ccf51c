/*
 * Builds the rows of the guild shop: one offer for each material in `order`, paid in merit and
 * locked by both chapter and guild level.
 */
import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { ModuleOpenConditionType } from "../../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { dailyIncomeFrom, firstDropChapter, type Material } from "../../../balance";
import { amountOf, goods } from "../../../currenciesAndMaterials";
import { gift, openFromChapter } from "../../Gift/giftFormat";

/** In merit. */
const PRICE = 12;
const DAYS = 7;
/**
 * The amounts are those of this chapter for every buyer.
 */
const CHAPTER = 100;

/** Later ones are only sold once the guild has reached a higher level. */
const order: Material[] = ["researchHaste", "skillTickets", "petTickets", "mountFeed", "ore"];
/**
 * A material without guild income is left out, and those after it move up one place.
 */
const wares = dailyIncomeFrom("guild", CHAPTER)
  .filter(({ material }) => order.includes(material))
  .sort((a, b) => order.indexOf(a.material) - order.indexOf(b.material));

/**
 * The place sets the guild level needed: the first offer needs level 1, the fifth level 5.
 */
export default wares.map(({ material, amount }, i) =>
  gift(
    ActivityType.GuildShop,
    i + 1,
    goods[material as keyof typeof goods].name,
    0,
    [amountOf(material as never, amount)],
    {
      cost: [amountOf("merit", PRICE)],
      limit: DAYS,
      buyType: 2,
      lock: [
        ...openFromChapter(firstDropChapter(material)).lock,
        { type: ModuleOpenConditionType.GuildLevel, val: i + 1 },
      ],
    },
  ),
);
