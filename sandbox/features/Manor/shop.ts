/** What the herb shop sells. Each purchase of a day makes the next of the same thing dearer. */
import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { type Material, paidBy, rounded, upTo } from "../../balance";
import { amountOf, things } from "../../catalogue";
import type { Ware } from "../ActivityShop/goods";
import { HERBS, MANURE, PLANTS, TEA } from "./garden";

/** By what the manor pays a player of this chapter. */
const CHAPTER = 120;
const STAGES = 6;

const herbs = (amount: number) => things(HERBS, amount);

/** The price of the day's first, and by how much each one rises. */
const rising = (first: number, growth: number) =>
  upTo(STAGES).map((buyTimes) => ({ buyTimes, price: [herbs(rounded(first * growth ** (buyTimes - 1)))] }));

/** A day's herbs buy the garden's part of a day once; what helps in the garden is cheaper than what it brings. */
const shelves = [
  ...paidBy("manor", CHAPTER).map(({ material, amount }) => ({
    thing: amountOf(material as Exclude<Material, "gems" | "elixirs">, amount),
    stages: rising(40, 2),
  })),
  { thing: things(PLANTS[1].seed), stages: rising(7, 1.2) },
  { thing: things(PLANTS[2].seed), stages: rising(16, 1.2) },
  { thing: things(MANURE.fine), stages: rising(8, 1.2) },
  { thing: things(TEA), stages: rising(6, 1.2) },
];

export const wares = shelves.map(
  ({ thing, stages }, i): Ware => ({
    id: i + 1,
    activityType: ActivityType.DrugManorShop,
    time: [1, 0],
    price: stages[0].price,
    reward: [thing],
    limit: 0,
    sort: i + 1,
  }),
);

export const stagedPrices = Object.fromEntries(shelves.map(({ stages }, i) => [i + 1, stages]));
