/** How gifts are written down, and what they are worth. */
import type { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { ModuleOpenConditionType } from "../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import {
  firstDropChapter,
  incomePerDay,
  MATERIALS,
  type Material,
  opensAt,
  roundToSignificant,
} from "../../balance";
import { amountOf, type Good, goods, type ResourceAmount } from "../../catalogue";
import { DIAMONDS_PER_YUAN, type Price } from "../Recharge/prices";

/** The ground of a gift's card. */
export type Hue = "jade" | "cinnabar" | "violet" | "water" | "gold";

export enum Tag {
  None,
  Hot,
  Once,
  Recommended,
}

/** A row of `t_ActivityGift`. */
export interface Gift {
  id: number;
  activityType: ActivityType;
  /** Of an activity that comes in several: the one that sells it. */
  variant: number;
  name: string;
  /** Its name in the accounts. */
  showName1: string;
  /** A line under its name. */
  desc: string;
  /** What it gives besides its rewards; two lines fit below a single one. */
  extras: string;
  price: Price | 0;
  /** Its price in times of a sale; 0 is the same. */
  newPrice: number;
  /** What it costs if it has no price. */
  cost: ResourceAmount[];
  reward: ResourceAmount[];
  /** 0: as many as the player likes. */
  limit: number;
  /** The card that a free one asks for; 0: none. */
  privilege: number;
  /** In a shop: 2: so many a week, 3: so many a season. */
  buyType: number;
  sort: number;
  /** Gifts of one mark form a chain, in which each waits until `preId` is sold out. */
  homologousMark: number;
  preId: number;
  /** For players who have spent so many yuan. */
  accuRecharge: number;
  /** 1: the operators can take it off the shelf. */
  specialGift: number;
  lock: { type: ModuleOpenConditionType; val: number }[];
  /** How many times its price it is worth, as a multiple and in percent. */
  giftValue: number;
  discount: number;
  tag: Tag;
  /** Pictures in "UI/Gift". */
  bg: Hue | `${Hue}Band` | "";
  bgIcon: string;
  txt: string;
  specAction: string[];
  /** 1: its picture floats. */
  float: number;
}

/** Diamonds that a day's income of any material is worth, and the chapter by whose income that is reckoned. */
const A_DAY = 600;
const USUAL_CHAPTER = 60;
/** Diamonds for anything that doesn't come in by the day, such as a box. */
const A_RARITY = 60;

type Daily = Extract<Good, Material | "stamina">;

const dayOf = (good: Daily) =>
  incomePerDay(good, good === "stamina" ? USUAL_CHAPTER : Math.max(USUAL_CHAPTER, firstDropChapter(good)));

/** So many days' income of a material. */
export const daysOfIncome = (good: Daily, days: number) =>
  amountOf(good, roundToSignificant(dayOf(good) * days));
export const diamonds = (amount: number) => amountOf("diamonds", amount);

function worthOf({ code, amount }: ResourceAmount) {
  const good = (Object.keys(goods) as Good[]).find((name) => goods[name].code === code);
  const isDaily = good === "stamina" || MATERIALS.some((material) => material === good);
  return isDaily ? (A_DAY * amount) / dayOf(good as Daily) : A_RARITY * amount;
}

/** What a paid gift is worth beside diamonds for the same money; less than double goes without saying. */
export function valuesOf(price: number, reward: ResourceAmount[]) {
  const times = price && reward.reduce((sum, line) => sum + worthOf(line), 0) / (price * DIAMONDS_PER_YUAN);
  return { giftValue: times >= 2 ? Math.floor(times) : 0, discount: 10 * Math.floor(10 * times) };
}

/** Offered once this chapter is won, and never before gifts are. */
export const openFromChapter = (chapter: number) => ({
  lock: [{ type: ModuleOpenConditionType.Chapter, val: Math.max(chapter, opensAt.gifts) }],
});

/** A gift that can be bought once; `more` says where it differs. */
export function gift(
  activityType: ActivityType,
  id: number,
  name: string,
  price: Price | 0,
  reward: ResourceAmount[],
  more: Partial<Gift> = {},
): Gift {
  return {
    id,
    activityType,
    variant: 1,
    name,
    showName1: `${name}${id}`,
    desc: "",
    extras: "",
    price,
    newPrice: 0,
    cost: [],
    reward,
    limit: 1,
    privilege: 0,
    buyType: 0,
    sort: id,
    homologousMark: id,
    preId: 0,
    accuRecharge: 0,
    specialGift: 0,
    ...openFromChapter(0),
    ...valuesOf(price, reward),
    tag: Tag.None,
    bg: "jade",
    bgIcon: "",
    txt: "",
    specAction: [],
    float: 0,
    ...more,
  };
}
