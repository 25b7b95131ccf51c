/** The player fills empty slots of a pack with items of their choice. */
import type { Good, ResourceAmount } from "../../currenciesAndMaterials";
import { byPosition } from "../../table";
import { daysOfIncome, diamonds } from "../Gift/giftFormat";
import type { Price } from "../Recharge/prices";

const CHOICE = [
  "skillTickets",
  "petTickets",
  "heroPills",
  "mountFeed",
  "ore",
  "feathers",
  "crystals",
  "oldCoins",
  "contractPoints",
  "essence",
] as const satisfies Good[];

/** How many days of income each item on offer for a slot is worth, by the slot's entry in `libIds`. */
const libraries = { 1: 0.2, 2: 0.5, 3: 1 };
type Library = keyof typeof libraries;

interface Pack {
  name: string;
  price?: Price;
  cost?: ResourceAmount[];
  reward: ResourceAmount[];
  libIds: Library[];
  limit: number;
}

// biome-ignore format: a table
const packs: Pack[] = [
  { name: "见面礼", reward: [diamonds(20)], libIds: [], limit: 1 },
  { name: "一格小抽屉", cost: [diamonds(100)], reward: [], libIds: [1], limit: 3 },
  { name: "两格妆匣", price: 6, reward: [diamonds(60)], libIds: [1, 1], limit: 3 },
  { name: "三格货箱", price: 30, reward: [diamonds(300)], libIds: [2, 2, 2], limit: 2 },
  { name: "满箱而归", price: 68, reward: [diamonds(680)], libIds: [3, 3, 3], limit: 1 },
];

const VARIANT = 1;

export const selectBuy = {
  [VARIANT]: byPosition(
    packs.map(({ price = 0, cost = [], ...pack }, i) => ({
      giftId: i + 1,
      price,
      newPrice: 0,
      cost,
      sort: i + 1,
      showName1: `货郎${pack.name}`,
      ...pack,
    })),
  ),
};

export const selectBuyItems = Object.fromEntries(
  Object.entries(libraries).map(([id, days]) => [
    id,
    { reward: CHOICE.map((good) => daysOfIncome(good, days)) },
  ]),
);
