/** A pass has a free track for everybody, and a premium track that is sold. */
import type { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { GameResType } from "../../../src/GamePackage/Configs/GameDefType/GameResType";
import { MoneyType } from "../../../src/GamePackage/Configs/GameDefType/MoneyType";
import { RecordType } from "../../../src/GamePackage/Configs/GameDefType/RecordType";
import type { ModuleName } from "../../../src/GamePackage/Game/Consts/ModuleId";
import { EXTRA_LEVELS } from "../../../src/GamePackage/Game/Modules/WarOrder/sharedWithServer";
import { eventPrize, type Material, oneTo, opensAt } from "../../balance";
import { amountOf, coupons, type Good, itemAmount, type ResourceAmount } from "../../currenciesAndMaterials";
import { daysOfIncome, diamonds } from "../Gift/giftFormat";
import { DIAMONDS_PER_YUAN, type Price } from "../Recharge/prices";

type TypeName = keyof typeof ActivityType;

/**
 * One threshold of a pass, with what it pays on the free track (`freeReward`) and on the premium
 * track (`reward`).
 */
export interface Step {
  at: number;
  freeReward: ResourceAmount[];
  reward: ResourceAmount[];
}

/** For example, that for chapters 61 to 120. */
export interface PassEdition {
  type: TypeName;
  title: string;
  /** Progress from which this edition is available, in the unit of its thresholds. */
  condition: number;
  price: Price;
  steps: Step[];
}

/**
 * Must be both, because `eventPrize` sets the amounts of the free track and `daysOfIncome` those
 * of the premium track.
 */
type Pay = Good & Material;

/** Value of the premium rewards, as a multiple of the diamonds that the same money buys. */
const WORTH = 4;
/** Share of the premium rewards' value that is paid in materials. */
const IN_KIND = 0.7;
/** One day's income of any material is worth this much. */
const DAY_INCOME_DIAMONDS = 600;

/**
 * At least one, even where half a prize would round to zero. A prize of 5 gives 3, since 2.5 is
 * rounded up.
 */
const halfPrize = (good: Pay) => amountOf(good, Math.max(1, Math.round(eventPrize(good) / 2)));

/** The materials in `pays` alternate; the last threshold's free reward is `last` instead. */
function stepsAt(
  thresholds: number[],
  price: Price,
  pays: Pay[],
  last: ResourceAmount,
  inKind = IN_KIND,
): Step[] {
  // Value of one premium reward in diamonds. The total depends only on the price, so more
  // thresholds make each reward smaller, not the pass richer.
  const each = (WORTH * DIAMONDS_PER_YUAN * price) / thresholds.length;
  // The premium track is one material ahead of the free one, so a threshold pays two different
  // materials. With the furnace's four, the first threshold pays `washStones` free and `ore` for
  // buyers; the fourth pays `crystals` free and starts again with `washStones` for buyers. The
  // share not paid in materials is rounded up to whole tens of diamonds, and is left out when
  // `inKind` is 1.
  return thresholds.map((at, i) => ({
    at,
    freeReward: [i === thresholds.length - 1 ? last : halfPrize(pays[i % pays.length])],
    reward: [
      daysOfIncome(pays[(i + 1) % pays.length], (inKind * each) / DAY_INCOME_DIAMONDS),
      ...(inKind < 1 ? [diamonds(10 * Math.ceil(((1 - inKind) * each) / 10))] : []),
    ],
  }));
}

/** Free rewards for the last thresholds of two passes. */
export const chatBubbles = [
  { id: 31, itemId: 45_321, name: "行路笺", picture: "adventure", color: 7 },
  { id: 32, itemId: 45_322, name: "登云笺", picture: "breakthrough", color: 9 },
] as const;

interface Family {
  name: string;
  module: ModuleName;
  /** The chapter that unlocks the pass. */
  opens: number;
  price: Price;
  /**
   * Written after a number in titles, and in the text of `sourceOfBubble`.
   */
  unit: string;
  pays: Pay[];
  /** Free reward for the last threshold of the last edition; a coupon by default. */
  last?: ResourceAmount;
  /** For each edition. `step`: the distance between thresholds. */
  ranges: Partial<Record<TypeName, [first: number, last: number, step: number]>>;
}

// biome-ignore format: a table
const families = {
  t_ChapterWarOrder: {
    name: "冲关战令", module: "WarOrderActivity", opens: opensAt.gifts, price: 68, unit: "关", pays: ["skillTickets", "petTickets", "oldCoins", "mountFeed", "ore"], last: itemAmount(chatBubbles[0].itemId),
    ranges: { ChapterWarOrder: [20, 60, 5], ChapterWarOrder2: [65, 120, 5], ChapterWarOrder3: [130, 300, 10] },
  },
  t_LevelWarOrder: {
    name: "等级战令", module: "LevelWarOrder", opens: 47, price: 68, unit: "级", pays: ["heroPills", "crystals", "skillTickets", "researchHaste", "petTickets"], last: itemAmount(chatBubbles[1].itemId),
    ranges: { LevelWarOrder: [65, 100, 5], LevelWarOrder2: [105, 130, 5], LevelWarOrder3: [135, 160, 5], LevelWarOrder4: [165, 195, 5] },
  },
  t_FurnaceWarOrder: {
    name: "熔炉战令", module: "FurnaceWarOrder", opens: 70, price: 30, unit: "级", pays: ["washStones", "ore", "washLocks", "crystals"],
    ranges: { FurnaceWarOrder: [10, 16, 1], FurnaceWarOrder2: [17, 23, 1], FurnaceWarOrder3: [24, 30, 1] },
  },
  t_CollectionWarOrder: {
    name: "宝物基金", module: "TreasureFund", opens: 100, price: 30, unit: "级", pays: ["oldCoins", "feathers", "essence"],
    ranges: { CollectionWarOrder: [60, 180, 20], CollectionWarOrder2: [200, 320, 20], CollectionWarOrder3: [340, 480, 20] },
  },
  t_ContractPassWarOrder: {
    name: "战旗基金", module: "BattleFlagFund", opens: 110, price: 30, unit: "级", pays: ["contractPoints", "mountFeed", "tamingItems"],
    ranges: { ContractWarOrder: [4, 9, 1], ContractWarOrder2: [10, 14, 1], ContractWarOrder3: [15, 20, 1] },
  },
  t_WarriorSpiritPass: {
    name: "古寺战令", module: "WarriorWarOrder", opens: 120, price: 30, unit: "层", pays: ["wishItems", "spiritDust", "essence"],
    ranges: { WarriorSpiritWarOrder: [5, 35, 5], WarriorSpiritWarOrder2: [40, 70, 5], WarriorSpiritWarOrder3: [75, 100, 5] },
  },
} satisfies Record<string, Family>;

export type FamilyName = keyof typeof families;

/**
 * The title starts just after the previous edition's end, not at the first threshold. The
 * furnace's editions, which end at 16, 23 and 30, become 1至16级, 17至23级 and 24级起; the last one
 * names no end.
 */
function titleOf(unit: string, before: number, last: number, isLast: boolean) {
  if (isLast) return `${before + 1}${unit}起`;
  return `${before + 1}至${last}${unit}`;
}

/**
 * Turns each range into an edition. The ranges must be listed in ascending order, because an
 * edition takes its start from the one listed before it.
 */
function editionsOf({ ranges, price, unit, pays, last: best = coupons(1) }: Family): PassEdition[] {
  const all = Object.entries(ranges) as [TypeName, [number, number, number]][];
  return all.map(([type, [first, last, step]], i) => {
    // The last threshold of the previous edition, or 0 for the first, which is therefore available
    // from the beginning. The second chapter pass has its first threshold at 65 but is available
    // from 60.
    const before = all[i - 1]?.[1][1] ?? 0;
    // Both ends are included: [20, 60, 5] gives nine thresholds, from 20 to 60. The distance must
    // be a multiple of the step, or the last threshold would fall short of the end named in the
    // title.
    const thresholds = oneTo(Math.floor((last - first) / step) + 1).map(
      (place) => first + step * (place - 1),
    );
    // The final free reward is 30 diamonds in the first edition, a coupon in those between, and
    // `best` in the last. The first edition is tested first, so a family needs at least two for
    // `best` to be paid at all.
    return {
      type,
      title: titleOf(unit, before, last, i === all.length - 1),
      condition: before,
      price,
      steps: stepsAt(
        thresholds,
        price,
        pays,
        i === 0 ? diamonds(30) : i < all.length - 1 ? coupons(1) : best,
      ),
    };
  });
}

/** For progress in a feature, such as levels of the furnace. */
export const progressPasses = Object.fromEntries(
  Object.entries(families).map(([name, family]) => [name, { ...family, editions: editionsOf(family) }]),
) as Record<FamilyName, Family & { editions: PassEdition[] }>;

/**
 * Finds the pass whose `last` reward is this item, and names the final threshold of its last
 * edition: for item 45321 the text is 冲关战令第300关获得. It throws for an item that is no pass's `last`
 * reward.
 */
export function sourceOfBubble(itemId: number) {
  const { name, unit, editions } = Object.values(progressPasses).find(({ last }) => last?.code === itemId)!;
  const { at } = editions.at(-1)!.steps.at(-1)!;
  return `${name}${unit === "关" ? "第" : ""}${at}${unit}获得`;
}

/**
 * Starts over every `PASS_PERIOD_DAYS` days. The premium track pays only one reward per threshold, because the pass's
 * window shows only the first one.
 */
export const towerPass: PassEdition = {
  type: "TowerWarOrder",
  title: "禁地战令",
  condition: 0,
  price: 68,
  steps: stepsAt(
    oneTo(15).map((place) => 20 * place),
    68,
    ["ore", "crystals", "skillTickets", "essence", "petTickets"],
    diamonds(50),
    1,
  ),
};

// Passes with daily tasks

export const EXPERIENCE_PER_LEVEL = 100;
/**
 * Includes the `EXTRA_LEVELS` at the end, which `taskPass` pays differently.
 */
const LEVELS = 60;

interface DailyTask {
  recordType: RecordType;
  count: number;
  /**
   * `%s` stands for `count`.
   */
  desc: string;
  /**
   * In both lists the free tasks add up to 160 a day, and the two for buyers add 60. At 100 per
   * level, that is 1.6 levels a day, or 2.2 with the premium track.
   */
  experience: number;
  /** 1: only for buyers of the premium track. */
  pay?: 1;
}

/**
 * Short names keep the table below readable.
 */
const {
  FurnaceEquipTimes,
  MonsterCount,
  ChapterPassTimes,
  CopyTimes,
  SummonCount,
  AttrLevelEx,
  GetHangReward,
  OpenFlyBox,
  SingleArenaCount,
  MineCount,
  FishPlayGameCount,
  ContractPray,
  FurnaceSellEquip,
} = RecordType;

// biome-ignore format: a table
const dailyTasks: Record<"first" | "second", DailyTask[]> = {
  first: [
    { recordType: OpenFlyBox, count: 1, desc: "打开%s个飞舞宝箱", experience: 20 },
    { recordType: MonsterCount, count: 200, desc: "击败%s只怪物", experience: 25 },
    { recordType: FurnaceEquipTimes, count: 150, desc: "炼制%s件装备", experience: 25 },
    { recordType: CopyTimes, count: 4, desc: "通关或扫荡%s次副本", experience: 25 },
    { recordType: SummonCount, count: 30, desc: "召唤%s次", experience: 20 },
    { recordType: SingleArenaCount, count: 3, desc: "在本服擂台挑战%s次", experience: 25 },
    { recordType: GetHangReward, count: 2, desc: "领取%s次挂机收益", experience: 20 },
    { recordType: FurnaceSellEquip, count: 100, desc: "出售%s件装备", experience: 30, pay: 1 },
    { recordType: AttrLevelEx, count: 30, desc: "练功%s次", experience: 30, pay: 1 },
  ],
  second: [
    { recordType: GetHangReward, count: 2, desc: "领取%s次挂机收益", experience: 20 },
    { recordType: MineCount, count: 10, desc: "在矿洞中挖掘%s次", experience: 25 },
    { recordType: FishPlayGameCount, count: 3, desc: "钓鱼%s次", experience: 25 },
    { recordType: ContractPray, count: 3, desc: "祭旗%s次", experience: 25 },
    { recordType: OpenFlyBox, count: 2, desc: "打开%s个飞舞宝箱", experience: 20 },
    { recordType: AttrLevelEx, count: 20, desc: "练功%s次", experience: 20 },
    { recordType: CopyTimes, count: 6, desc: "通关或扫荡%s次副本", experience: 25 },
    { recordType: ChapterPassTimes, count: 2, desc: "击败%s次关卡首领", experience: 30, pay: 1 },
    { recordType: SummonCount, count: 45, desc: "召唤%s次", experience: 30, pay: 1 },
  ],
};

export interface TaskPass extends PassEdition {
  type: "WarOrder" | "WarOrder2";
  /**
   * The currency that counts the pass's experience. Each pass has its own, so progress in one
   * doesn't advance the other.
   */
  money: "WarOrderExp" | "WarOrder2Exp";
  tasks: {
    recordId: number;
    recordType: RecordType;
    count: number;
    desc: string;
    pay: number;
    reward: ResourceAmount[];
  }[];
}

/**
 * Builds a pass whose thresholds are levels, and turns the day's tasks into records that pay its
 * experience.
 */
function taskPass(
  type: TaskPass["type"],
  money: TaskPass["money"],
  title: string,
  price: Price,
  pays: Pay[],
  firstRecord: number,
  ofDay: DailyTask[],
): TaskPass {
  // The value of the price is spread over these levels only. The extra ones come on top of it.
  const usual = stepsAt(oneTo(LEVELS - EXTRA_LEVELS), price, pays, diamonds(50));
  // They continue the numbering up to `LEVELS`, and pay the same at each level: half a prize of
  // the first material, and 10 diamonds for buyers.
  const extra = oneTo(EXTRA_LEVELS).map((place) => ({
    at: LEVELS - EXTRA_LEVELS + place,
    freeReward: [halfPrize(pays[0])],
    reward: [diamonds(10)],
  }));
  // Record ids follow the order of the list, from 45001 or 46001, so inserting a task shifts the
  // ids of those after it. `experience` is taken out of the task and becomes an amount of the
  // pass's currency; a missing `pay` becomes 0, meaning that everybody can do the task.
  const tasks = ofDay.map(({ experience, pay = 0, ...task }, i) => ({
    recordId: firstRecord + i,
    ...task,
    pay,
    reward: [{ type: GameResType.Money, code: MoneyType[money], amount: experience }],
  }));
  return { type, money, title, condition: 0, price, steps: [...usual, ...extra], tasks };
}

// biome-ignore format: a table
export const taskPasses = [
  taskPass("WarOrder", "WarOrderExp", "历练战令", 68, ["skillTickets", "ore", "petTickets", "mountFeed", "heroPills"], 45_001, dailyTasks.first),
  taskPass("WarOrder2", "WarOrder2Exp", "见闻战令", 98, ["magicTickets", "feathers", "magicDust", "essence"], 46_001, dailyTasks.second),
];

/**
 * The progress passes bring their own module, name and chapter. For the tower and the two with
 * daily tasks, the chapter is given here, since `PassEdition` has no field for it.
 */
export const passModules: [ModuleName, name: string, opens: number][] = [
  ...Object.values(progressPasses).map(({ module, name, opens }): [ModuleName, string, number] => [
    module,
    name,
    opens,
  ]),
  ["WarOrder", taskPasses[0].title, 59],
  ["WarOrderPata", towerPass.title, 85],
  ["WarOrder2", taskPasses[1].title, 140],
];
