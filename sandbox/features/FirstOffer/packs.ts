/** The packs that are offered one after the other to who has never bought anything. */
import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { opensAt } from "../../balance";
import { amountOf, type Line } from "../../catalogue";
import { daysOf, diamonds, from, type Gift, gift } from "../Gift/gifts";
import type { Price } from "../Recharge/prices";

/** Fragments for a senior companion of the player's choice. */
const A_WHOLE = 20;

const step = (id: number, name: string, price: Price, reward: Line[], more: Partial<Gift>) =>
  gift(ActivityType.NewFirstRecharge, id, name, price, reward, {
    preId: id - 1,
    bg: "",
    ...from(opensAt.firstOffer),
    ...more,
  });

// biome-ignore format: a table
export const packs = [
  step(1, "下山礼", 6, [diamonds(120), daysOf("skillTickets", 0.25), daysOf("petTickets", 0.25)], { bgIcon: "firstBundle" }),
  step(2, "出鞘礼", 30, [amountOf("weaponFragments", A_WHOLE), diamonds(300), daysOf("ore", 2)], {}),
  step(3, "良驹礼", 68, [amountOf("mountFragments", A_WHOLE), diamonds(680), daysOf("mountFeed", 4)], { specAction: ["mount/tiger"] }),
  step(4, "炉火礼", 98, [diamonds(980), daysOf("furnaceHaste", 4), daysOf("crystals", 4), daysOf("stamina", 4)], { bgIcon: "firstFurnace" }),
  gift(ActivityType.FirstRecharge, 1, "初见礼", 6, [diamonds(120), daysOf("skillTickets", 0.25), daysOf("petTickets", 0.25)], { bgIcon: "firstBundle" }),
];

/** What the three days after a first purchase pay. */
export const afterDays = [
  [diamonds(60), amountOf("skillTickets", 10)],
  [diamonds(60), amountOf("petTickets", 10)],
  [diamonds(120), amountOf("furnaceHaste", 6)],
];
