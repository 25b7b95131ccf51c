/** Each pack of `NewFirstRecharge` is offered once the player has bought the one before it. */
import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { opensAt } from "../../balance";
import { amountOf, type ResourceAmount } from "../../currenciesAndMaterials";
import { daysOfIncome, diamonds, type Gift, gift, openFromChapter } from "../Gift/giftFormat";
import type { Price } from "../Recharge/prices";

/** As many can be exchanged for a rare hidden weapon or mount of the player's choice. */
const FRAGMENTS_PER_ITEM = 20;

const step = (id: number, name: string, price: Price, reward: ResourceAmount[], more: Partial<Gift>) =>
  gift(ActivityType.NewFirstRecharge, id, name, price, reward, {
    preId: id - 1,
    bg: "",
    ...openFromChapter(opensAt.firstOffer),
    ...more,
  });

// biome-ignore format: a table
export const packs = [
  step(1, "下山礼", 6, [diamonds(120), daysOfIncome("skillTickets", 0.25), daysOfIncome("petTickets", 0.25)], { bgIcon: "firstBundle" }),
  step(2, "出鞘礼", 30, [amountOf("weaponFragments", FRAGMENTS_PER_ITEM), diamonds(300), daysOfIncome("ore", 2)], {}),
  step(3, "良驹礼", 68, [amountOf("mountFragments", FRAGMENTS_PER_ITEM), diamonds(680), daysOfIncome("mountFeed", 4)], { specAction: ["mount/tiger"] }),
  step(4, "炉火礼", 98, [diamonds(980), daysOfIncome("furnaceHaste", 4), daysOfIncome("crystals", 4), daysOfIncome("stamina", 4)], { bgIcon: "firstFurnace" }),
  gift(ActivityType.FirstRecharge, 1, "初见礼", 6, [diamonds(120), daysOfIncome("skillTickets", 0.25), daysOfIncome("petTickets", 0.25)], { bgIcon: "firstBundle" }),
];

/** Daily rewards, starting on the day of the first purchase. */
export const afterDays = [
  [diamonds(60), amountOf("skillTickets", 10)],
  [diamonds(60), amountOf("petTickets", 10)],
  [diamonds(120), amountOf("furnaceHaste", 6)],
];
