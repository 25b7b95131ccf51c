/*
 * Defines the privilege cards on sale and turns their effects into texts for the player. The list
 * of grades is the source from which the gift rows, the privilege tables and the pictures are
 * derived, so a change of a price, duration or effect belongs here. Grades with the same `card`
 * form an upgrade chain, whose order is their order in the list. The helpers at the end look up
 * such a chain, step back one grade in it, and list what a grade gives.
 */
import type { PrivilegeAddType } from "../../../src/GamePackage/Configs/GameDefType/PrivilegeAddType";
import { PrivilegeCardType as Card } from "../../../src/GamePackage/Configs/GameDefType/PrivilegeCardType";
import type { PRIVILEGE_CARD_ART } from "../../art/giftAndPrivilegeCardArt";
import type { Hue } from "../Gift/giftFormat";
import type { Price } from "../Recharge/prices";

/**
 * The names come from the enum, so they must keep its spelling, `IngoreAd` included.
 */
type Effect = keyof typeof PrivilegeAddType;

/**
 * One level of a card that can be bought. Its benefits are complete in themselves, because an
 * upgrade replaces the grade before it instead of adding to it.
 */
export interface Grade {
  /**
   * Also the id of the gift that sells the grade, and multiplied by 100 the start of its effect
   * ids.
   */
  id: number;
  card: Card;
  name: string;
  motto: string;
  /**
   * In yuan. The same number times `DIAMONDS_PER_YUAN` is paid out in diamonds on purchase.
   */
  price: Price;
  /** Permanent if missing. */
  days?: number;
  /** Diamonds that the owner can claim each day. */
  daily?: number;
  /**
   * The unit depends on the effect: a count, ten-thousandths, or 1 for something that is simply
   * switched on. `EFFECT_TEXTS` needs an entry for each name used here.
   */
  effects: { [Name in Effect]?: number };
}

/**
 * 5000 becomes "50%", and 2000 becomes "20%".
 */
const percent = (tenThousandths: number) => `${tenThousandths / 100}%`;
const plus = (count: number) => `+${count}`;

// biome-ignore format: a table
const EFFECT_TEXTS: { [Name in Effect]?: [name: string, amount?: (value: number) => string] } = {
  CopyNumOne: ["群妖寨每日次数", plus],
  CopyNumTwo: ["藏金窟每日次数", plus],
  CopyNumThree: ["沉沙古墟每日次数", plus],
  CopyNumFour: ["点兵台每日次数", plus],
  CopyNumSeven: ["坐骑试炼每日次数", plus],
  CopySweep: ["点兵台按记录扫荡"],
  AutoSummon: ["自动连续召唤"],
  IngoreAd: ["所有广告奖励直接领取"],
  QuickFight: ["战斗加速每日次数", plus],
  FurnaceSpeedUp: ["熔炉炼制速度", (value) => `+${percent(value)}`],
  FurnaceThirty: ["自动炼制每炉", (value) => `${value}件`],
  FightSpeed: ["战斗加速提升至", (value) => `${value}倍`],
  AutoChallengeBoss: ["战败后自动再战首领"],
  ChallengeTicket: ["本服擂台每日次数", plus],
  MineItemAdd: ["自动补充的铁锹上限", plus],
  MineGain: ["矿洞收获", (value) => `+${percent(value)}`],
  AutoMine: ["矿洞自动挖掘"],
  ResearchReduceTime: ["修炼速度", (value) => `+${percent(value)}`],
  ResearchAuto: ["自动修炼"],
  AutoFishing: ["自动钓鱼"],
  StealDrugGain: ["庄园收获与偷取", (value) => `+${percent(value)}`],
  PreUnlockLand: ["庄园提前开启土地", (value) => `${value}块`],
  RunChampionship: ["极速狂飙自动挑战"],
  RunChampionship2: ["极速狂飙升温减缓", (value) => `${value}%`],
  SceneBossDrop: ["野外首领奖励每日次数", plus],
  SceneBossAuto: ["自动挑战关注的首领"],
};

const lifetimeEffects = { CopySweep: 1, CopyNumTwo: 1, QuickFight: 1 };
/**
 * `QuickFight` must come after the spread to override the 1 in it with 2. The amounts are totals
 * for the grade, not additions to the previous one.
 */
const lifetimeEffects2 = { ...lifetimeEffects, CopyNumThree: 1, CopyNumSeven: 1, QuickFight: 2 };

/** The grades of a card are in order, with rising ids. */
// biome-ignore format: a table
export const grades: Grade[] = [
  { id: 2, card: Card.k_Monthly, name: "月卡", motto: "三十天，日日有进账", price: 30, days: 30, daily: 100, effects: { FurnaceSpeedUp: 5000, CopyNumOne: 1 } },
  { id: 3, card: Card.k_Life, name: "终身卡", motto: "多打副本，天天领元宝", price: 68, daily: 60, effects: lifetimeEffects },
  { id: 302, card: Card.k_Life, name: "终身卡二级", motto: "更多副本与加速次数", price: 98, daily: 100, effects: lifetimeEffects2 },
  { id: 303, card: Card.k_Life, name: "终身卡三级", motto: "自动召唤，一劳永逸", price: 128, daily: 150, effects: { ...lifetimeEffects2, CopyNumFour: 1, QuickFight: 3, AutoSummon: 1 } },
  { id: 4, card: Card.k_Ad, name: "免广告卡", motto: "跳过广告，奖励照领", price: 30, daily: 20, effects: { IngoreAd: 1 } },
  { id: 5, card: Card.k_Zhuang_yuan, name: "庄园卡", motto: "多一块地，多一分收成", price: 30, daily: 20, effects: { StealDrugGain: 2000, PreUnlockLand: 1 } },
  { id: 6, card: Card.k_mining, name: "自动挖矿卡", motto: "挖得更多，还不用动手", price: 30, effects: { AutoMine: 1, MineItemAdd: 60, MineGain: 2000 } },
  { id: 9, card: Card.k_Lian_qi, name: "炼器卡", motto: "一炉三十件，又快又省心", price: 68, effects: { FurnaceThirty: 30, FurnaceSpeedUp: 5000 } },
  { id: 12, card: Card.k_Fight, name: "战斗卡", motto: "战斗加速更快一筹", price: 30, effects: { FightSpeed: 3, QuickFight: 1 } },
  // `AutoChallengeBoss`: seconds until a lost boss fight is tried again.
  { id: 1202, card: Card.k_Fight, name: "战斗卡二级", motto: "首领当前，屡败屡战", price: 68, effects: { FightSpeed: 4, QuickFight: 2, AutoChallengeBoss: 30, ChallengeTicket: 2 } },
  { id: 14, card: Card.k_Research, name: "修炼卡", motto: "修炼更快，无需照看", price: 68, daily: 20, effects: { ResearchReduceTime: 2000, ResearchAuto: 1 } },
  // `AutoFishing`: each catch is shown for one second less than this.
  { id: 16, card: Card.k_Fish, name: "钓鱼特权卡", motto: "竿自己收，鱼自己来", price: 30, daily: 20, effects: { AutoFishing: 4 } },
  { id: 17, card: Card.k_Fire, name: "清凉卡", motto: "暑气来得慢，一程接一程", price: 30, daily: 20, effects: { RunChampionship: 1, RunChampionship2: 20 } },
  { id: 18, card: Card.k_SceneBoss, name: "首领卡", motto: "多领奖励，自动挑战", price: 30, daily: 20, effects: { SceneBossDrop: 2, SceneBossAuto: 1 } },
  { id: 15, card: Card.k_Reward, name: "奖励卡", motto: "额外奖励，直接领取", price: 30, daily: 20, effects: { IngoreAd: 1 } },
];

/** `hue`: of the background. */
export const cardPictures: Partial<Record<Card, [picture: keyof typeof PRIVILEGE_CARD_ART, hue: Hue]>> = {
  [Card.k_Monthly]: ["cardMoon", "water"],
  [Card.k_Life]: ["cardPine", "gold"],
  [Card.k_Ad]: ["cardQuiet", "jade"],
  [Card.k_mining]: ["cardPickaxe", "gold"],
  [Card.k_Lian_qi]: ["cardFlame", "cinnabar"],
  [Card.k_Fight]: ["cardSwords", "water"],
  [Card.k_Research]: ["cardLotus", "violet"],
  [Card.k_Reward]: ["cardGift", "jade"],
  [Card.k_Fish]: ["cardFish", "water"],
  [Card.k_Zhuang_yuan]: ["cardPeach", "jade"],
  [Card.k_Fire]: ["cardFan", "gold"],
  [Card.k_SceneBoss]: ["cardPeaks", "cinnabar"],
};

/**
 * Returns the very objects of `grades`, in their order. Callers rely on this when they search the
 * result with `indexOf`.
 */
export const gradesOf = (card: Card) => grades.filter((grade) => grade.card === card);

/**
 * For grade 303 the chain is 3, 302, 303, so index 2 leads to 302. The first grade of a chain
 * looks up index -1, which gives undefined. Pass an object from `grades`: a copy isn't found, and
 * the result is undefined, too.
 */
export function gradeBefore(grade: Grade): Grade | undefined {
  const chain = gradesOf(grade.card);
  return chain[chain.indexOf(grade) - 1];
}

/**
 * Maps the text of each benefit to its amount, in display order with the daily diamonds first. The
 * text is the key, so two effects with the same text would merge into one.
 */
export function benefitsOf({ daily, effects }: Grade) {
  const benefits = new Map<string, string>(daily ? [["每日领取元宝", `${daily}`]] : []);
  for (const [effect, value] of Object.entries(effects)) {
    const effectText = EFFECT_TEXTS[effect as Effect];
    // Fails loudly so that a new effect can't reach the player without a description.
    if (!effectText)
      throw new Error(`the privilege card effect ${effect} has no text: add it to EFFECT_TEXTS`);
    // `FurnaceSpeedUp: 5000` gives "+50%". An effect without a formatter, such as `CopySweep`,
    // gets an empty amount, which later code shows as an unlocked feature.
    benefits.set(effectText[0], effectText[1]?.(value) ?? "");
  }
  return benefits;
}
