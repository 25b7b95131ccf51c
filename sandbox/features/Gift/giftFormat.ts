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
import { amountOf, type Good, goods, type ResourceAmount } from "../../currenciesAndMaterials";
import { DIAMONDS_PER_YUAN, type Price } from "../Recharge/prices";

/** Background of a gift's card. */
export type Hue = "jade" | "cinnabar" | "violet" | "water" | "gold";

export enum Tag {
  None,
  Hot,
  Once,
  Recommended,
}

/** A row of `t_ActivityGift`: a pack of items that shops and events sell. */
export interface Gift {
  id: number;
  activityType: ActivityType;
  /** Of the activity. */
  variant: number;
  name: string;
  /** In payment orders. */
  showName1: string;
  /** Below the name. */
  desc: string;
  /** What the gift gives besides its rewards; two lines fit below a single reward. */
  extras: string;
  price: Price | 0;
  /** Sale price; 0: same as `price`. */
  newPrice: number;
  /** In items or currencies, if `price` is 0. */
  cost: ResourceAmount[];
  reward: ResourceAmount[];
  /** Purchases per player until the gift is restocked; 0: no limit. */
  limit: number;
  /** Id of the privilege card that a free gift requires; 0: none. */
  privilege: number;
  /** Only in shops: the period for `limit`. 2: a week, 3: a season. */
  buyType: number;
  sort: number;
  /** Gifts with the same mark form a chain: each is offered after the gift `preId` is sold out. */
  homologousMark: number;
  preId: number;
  /** Yuan that the player must have spent before. */
  accuRecharge: number;
  /** 1: only offered if the operators' settings allow it. */
  specialGift: number;
  lock: { type: ModuleOpenConditionType; val: number }[];
  /** Value compared to the price, as a factor and in percent. */
  giftValue: number;
  discount: number;
  tag: Tag;
  /**
   * Pictures in "UI/Gift": `bg` is the background, `bgIcon` the gift itself, and `txt` a smaller one below it in some
   * pop-ups.
   */
  bg: Hue | `${Hue}Band` | "";
  bgIcon: string;
  txt: string;
  specAction: string[];
  /** 1: the picture moves gently up and down. */
  float: number;
}

/** In diamonds, for one day's income of a material or of stamina. */
const DAILY_INCOME_VALUE = 600;
const USUAL_CHAPTER = 60;
/** In diamonds, for items without a daily income, such as boxes. */
const SPECIAL_ITEM_VALUE = 60;

type Daily = Extract<Good, Material | "stamina">;

const dailyIncomeOf = (good: Daily) =>
  incomePerDay(good, good === "stamina" ? USUAL_CHAPTER : Math.max(USUAL_CHAPTER, firstDropChapter(good)));

export const daysOfIncome = (good: Daily, days: number) =>
  amountOf(good, roundToSignificant(dailyIncomeOf(good) * days));
export const diamonds = (amount: number) => amountOf("diamonds", amount);

function worthOf({ code, amount }: ResourceAmount) {
  const good = (Object.keys(goods) as Good[]).find((name) => goods[name].code === code);
  const isDaily = good === "stamina" || MATERIALS.some((material) => material === good);
  return isDaily ? (DAILY_INCOME_VALUE * amount) / dailyIncomeOf(good as Daily) : SPECIAL_ITEM_VALUE * amount;
}

/** Factors below 2 aren't advertised. */
export function valuesOf(price: number, reward: ResourceAmount[]) {
  const times =
    price && reward.reduce((sum, resource) => sum + worthOf(resource), 0) / (price * DIAMONDS_PER_YUAN);
  return { giftValue: times >= 2 ? Math.floor(times) : 0, discount: 10 * Math.floor(10 * times) };
}

/** Once this chapter is won. */
export const openFromChapter = (chapter: number) => ({
  lock: [{ type: ModuleOpenConditionType.Chapter, val: Math.max(chapter, opensAt.gifts) }],
});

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
