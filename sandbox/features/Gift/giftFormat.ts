/** The format of gifts in the shops, and the calculation of their value. */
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

/** Background colour of a gift's card. */
export type Hue = "jade" | "cinnabar" | "violet" | "water" | "gold";

export enum Tag {
  None,
  Hot,
  Once,
  Recommended,
}

/** A gift, the pack of items that shops and events sell: a row of `t_ActivityGift`. */
export interface Gift {
  id: number;
  activityType: ActivityType;
  /** For activities with several variants: the variant that sells the gift. */
  variant: number;
  name: string;
  /** The gift's name in payment orders. */
  showName1: string;
  /** Line of text below the gift's name. */
  desc: string;
  /** Text about what the gift gives besides its rewards; two lines fit below a single reward. */
  extras: string;
  price: Price | 0;
  /** The gift's price during a sale; 0: same as `price`. */
  newPrice: number;
  /** The gift's price in items or currencies, if `price` is 0. */
  cost: ResourceAmount[];
  reward: ResourceAmount[];
  /** How often a player can buy the gift; 0: no limit. */
  limit: number;
  /** Privilege card that the player needs for a free gift; 0: none. */
  privilege: number;
  /** Only for gifts in shops: the period in which a player can buy the gift `limit` times. 2: a week, 3: a season. */
  buyType: number;
  sort: number;
  /** Gifts with the same mark form a chain: each is offered after the gift `preId` is sold out. */
  homologousMark: number;
  preId: number;
  /** Yuan that the player must have spent before the gift is offered. */
  accuRecharge: number;
  /** 1: operators can withdraw the gift. */
  specialGift: number;
  lock: { type: ModuleOpenConditionType; val: number }[];
  /** The gift's value compared to its price, as a factor and in percent. */
  giftValue: number;
  discount: number;
  tag: Tag;
  /**
   * Names of pictures in "UI/Gift": `bg` is the gift's background, `bgIcon` the gift itself, and `txt` the caption in
   * the pop-up for a gift without time limit.
   */
  bg: Hue | `${Hue}Band` | "";
  bgIcon: string;
  txt: string;
  specAction: string[];
  /** 1: the gift's picture moves gently up and down. */
  float: number;
}

/**
 * Value in diamonds of one day's income of a material. The income is that of the chapter `USUAL_CHAPTER`, or of the
 * chapter in which the material first drops if that is later.
 */
const DAILY_INCOME_VALUE = 600;
const USUAL_CHAPTER = 60;
/** Value in diamonds of items without a daily income, such as boxes. */
const SPECIAL_ITEM_VALUE = 60;

type Daily = Extract<Good, Material | "stamina">;

const dailyIncomeOf = (good: Daily) =>
  incomePerDay(good, good === "stamina" ? USUAL_CHAPTER : Math.max(USUAL_CHAPTER, firstDropChapter(good)));

/** Returns the amount of a material that a player earns in this many days. */
export const daysOfIncome = (good: Daily, days: number) =>
  amountOf(good, roundToSignificant(dailyIncomeOf(good) * days));
export const diamonds = (amount: number) => amountOf("diamonds", amount);

function worthOf({ code, amount }: ResourceAmount) {
  const good = (Object.keys(goods) as Good[]).find((name) => goods[name].code === code);
  const isDaily = good === "stamina" || MATERIALS.some((material) => material === good);
  return isDaily ? (DAILY_INCOME_VALUE * amount) / dailyIncomeOf(good as Daily) : SPECIAL_ITEM_VALUE * amount;
}

/**
 * Returns a paid gift's value compared with the diamonds that the same money buys: as a factor (0 if below 2, so that
 * it isn't advertised) and in percent.
 */
export function valuesOf(price: number, reward: ResourceAmount[]) {
  const times =
    price && reward.reduce((sum, resource) => sum + worthOf(resource), 0) / (price * DIAMONDS_PER_YUAN);
  return { giftValue: times >= 2 ? Math.floor(times) : 0, discount: 10 * Math.floor(10 * times) };
}

/**
 * Returns the condition for a gift that is offered once this chapter is won, but not before the gift shop is unlocked.
 */
export const openFromChapter = (chapter: number) => ({
  lock: [{ type: ModuleOpenConditionType.Chapter, val: Math.max(chapter, opensAt.gifts) }],
});

/** Creates a gift with the usual values, which can be bought once. `more` overrides them. */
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
