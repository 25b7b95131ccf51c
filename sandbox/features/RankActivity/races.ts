/** Races are ranking events: the player or guild that does most of something within two days wins. */
import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { RecordType } from "../../../src/GamePackage/Configs/GameDefType/RecordType";
import { SummonType } from "../../../src/GamePackage/Configs/GameDefType/SummonType";
import { ModuleId, type ModuleName } from "../../../src/GamePackage/Game/Consts/ModuleId";
import {
  CHAPTERS,
  chapterAtMinute,
  drawsUntil,
  firstDropChapter,
  gemHoleLevels,
  gemLevelAt,
  gemsOfATypeAt,
  incomeBetween,
  type Material,
  MINUTES_A_DAY,
  minutesUntil,
  oneTo,
  opensAt,
  roundToSignificant,
} from "../../balance";
import {
  amountOf,
  coupons,
  type Good,
  goods,
  itemAmount,
  type ResourceAmount,
} from "../../currenciesAndMaterials";
import { byPosition } from "../../table";
import type { TitleAward } from "../Appearance/appearanceCatalogue";
import { BAITS } from "../FishGame/fishKindsPlacesAndBaits";
import { daysOfIncome, diamonds, gift, openFromChapter } from "../Gift/giftFormat";

export const RACE_DAYS = 2;

export interface Race {
  /** Activity type, also the name of the ranking and of the group of tasks. */
  type:
    | "SummonRank"
    | "CostItemRank"
    | "GemLvRank"
    | "SummonRank2"
    | "CostItemRank2"
    | "WarriorSpiritRank"
    | "ChapterRank"
    | "SceneBossRank"
    | "GuildCostRank"
    | "FishGameRank";
  name: string;
  recordType: RecordType;
  p1?: number;
  /** `unit`: what the race counts. `says`: the text for an amount of it, with "%s" for the number. */
  unit: string;
  says: string;
  /** The feature in which players earn points, and the text of the button that opens it. */
  module: ModuleName;
  verb: string;
  /** Points that a typical player earns between the two chapters. */
  done(from: number, to: number): number;
  /**
   * The material in the packs, sold from chapter `from` on. `of`: the amount for this many days. Races without a
   * material have neither tasks nor packs.
   */
  packed?: { from: number; of(days: number): ResourceAmount };
  /** Reward of each task; by default laurels, the currency that players win in races. */
  pays?: ResourceAmount;
  /** Last part of the banner's file name in races that count summonings. */
  summon?: SummonType;
  /** Players who have reached the last level or chapter can't earn points any more. */
  hasLastLevel?: true;
}

const { SummonCount, ItemCost, TotalGemLevel, WarriorSpiritCount, ChapterPass, SceneBossCount, DailyTask } =
  RecordType;
/** Golden baits are refilled to this number on each day of the fishing contest. */
export const BAITS_A_DAY = 5;
/** Kills in the boss valleys that pay the full reward. */
const DAILY_KILLS = 3;
const income = (good: Good & Material) => ({
  from: firstDropChapter(good),
  of: (days: number) => daysOfIncome(good, days),
});
const gemLevels = (chapter: number) => gemHoleLevels.length * gemsOfATypeAt(chapter) * gemLevelAt(chapter);

/** In the order in which they take place. */
// biome-ignore format: a table
export const races: Race[] = [
  {
    type: "SummonRank", name: "法术榜", recordType: SummonCount, p1: SummonType.Skill, summon: SummonType.Skill,
    unit: "召唤次数", says: "召唤%s次", module: "Summon_Skill", verb: "召唤", packed: income("skillTickets"),
    done: (from, to) => drawsUntil("skillTickets", to) - drawsUntil("skillTickets", from),
  },
  {
    type: "CostItemRank", name: "坐骑榜", recordType: ItemCost, p1: goods.mountFeed.code,
    unit: "草料用量", says: "喂%s份草料", module: "Mount", verb: "喂养", packed: income("mountFeed"),
    hasLastLevel: true,
    done: (from, to) => incomeBetween("mountFeed", from, to),
  },
  {
    type: "GemLvRank", name: "符石榜", recordType: TotalGemLevel,
    unit: "符石升级", says: "符石升%s级", module: "EquipGem", verb: "镶嵌", packed: income("washStones"),
    hasLastLevel: true,
    done: (from, to) => gemLevels(to) - gemLevels(from),
  },
  {
    type: "SummonRank2", name: "同伴榜", recordType: SummonCount, p1: SummonType.Pet, summon: SummonType.Pet,
    unit: "召唤次数", says: "召唤%s次", module: "Summon_Pet", verb: "召唤", packed: income("petTickets"),
    done: (from, to) => drawsUntil("petTickets", to) - drawsUntil("petTickets", from),
  },
  {
    type: "CostItemRank2", name: "法宝榜", recordType: ItemCost, p1: goods.ore.code,
    unit: "陨铁用量", says: "用掉%s块陨铁", module: "HiddenWeapons", verb: "培养", packed: income("ore"),
    hasLastLevel: true,
    done: (from, to) => incomeBetween("ore", from, to),
  },
  {
    type: "WarriorSpiritRank", name: "战魂榜", recordType: WarriorSpiritCount,
    unit: "祈愿次数", says: "祈愿%s次", module: "WarriorSpiritLottery", verb: "祈愿", packed: income("wishItems"),
    done: (from, to) => incomeBetween("wishItems", from, to),
  },
  {
    type: "ChapterRank", name: "冲关榜", recordType: ChapterPass,
    unit: "闯关数量", says: "闯过%s关", module: "mainWindow", verb: "闯关", hasLastLevel: true,
    done: (from, to) => to - from,
  },
  {
    type: "SceneBossRank", name: "首领榜", recordType: SceneBossCount,
    unit: "击败次数", says: "击败%s次", module: "SceneBoss", verb: "挑战", packed: income("essence"),
    done: (from, to) => (DAILY_KILLS * (minutesUntil(to) - minutesUntil(from))) / MINUTES_A_DAY,
  },
  {
    type: "GuildCostRank", name: "宗门榜", recordType: ItemCost, p1: goods.merit.code,
    unit: "贡献用量", says: "用掉%s点贡献", module: "Guild", verb: "前往",
    done: (from, to) => incomeBetween("merit", from, to),
  },
];

/** At weekends, beside the other races. */
export const fishingContest: Race = {
  type: "FishGameRank",
  name: "鱼王争霸",
  recordType: RecordType.FishGameScore,
  unit: "鱼王积分",
  says: "钓得%s分",
  module: "FishGame",
  verb: "钓鱼",
  packed: { from: opensAt.fishing, of: (days) => itemAmount(BAITS.silver, Math.ceil(BAITS_A_DAY * days)) },
  pays: itemAmount(BAITS.silver, 1),
  // The free baits of the two days bring about this many points with a new fishing rod.
  done: () => 120,
};

export const allRaces = [...races, fishingContest];

export function expectedPoints({ done }: Race, chapter: number) {
  // Near the end, players win two chapters a day. A whole race must fit in before the last one.
  const start = Math.min(chapter, CHAPTERS - 2 * RACE_DAYS);
  return done(start, chapterAtMinute(minutesUntil(start) + RACE_DAYS * MINUTES_A_DAY));
}

// Tasks

export const ROUNDS = 3;
const TASKS_PER_ROUND = 3;
/**
 * Points needed for the first task, as a share of what a typical player earns in an early race. Each further task needs
 * this much more.
 */
const TASK_STEP_SHARE = 0.09;
const DAILY_TASKS = 4;
const FIRST_RECORD = 51_000;
const TASK_PAY = amountOf("laurels", 2);
const ROUND_PAY = [[diamonds(5)], [diamonds(10)], [diamonds(10), coupons(1)]];

function tasksOf(race: Race, place: number) {
  const all = Math.max(
    ROUNDS * TASKS_PER_ROUND,
    expectedPoints(race, Math.max(opensAt.races, opensAt.spirits)),
  );
  return oneTo(ROUNDS).map((round) => {
    const steps = oneTo(TASKS_PER_ROUND).map((step) => {
      const taskNumber = TASKS_PER_ROUND * (round - 1) + step;
      const count = Math.max(taskNumber, roundToSignificant(Math.ceil(TASK_STEP_SHARE * taskNumber * all)));
      return { recordType: race.recordType, p1: race.p1 ?? 0, name: race.says, count, window: race.module };
    });
    const daily = { recordType: DailyTask, p1: 0, name: "完成%s个每日任务", count: DAILY_TASKS * round };
    return [...steps, { ...daily, window: "DailyTask" as const }].map(({ window, ...task }, i) => ({
      recordId: FIRST_RECORD + 100 * place + 10 * round + i,
      ...task,
      reward: [race.pays ?? TASK_PAY],
      windowId: ModuleId[window].id,
      sort: i + 1,
    }));
  });
}

export const racesWithTasks = allRaces.filter(({ packed }) => packed);
const byType = <T>(some: readonly Race[], of: (race: Race, place: number) => T): Record<number, T> =>
  Object.fromEntries(some.map((race, index) => [ActivityType[race.type], of(race, index)]));

/** By activity type, variant of the event (always 1), round and position. */
export const tasks = byType(racesWithTasks, (race, place) =>
  byPosition([byPosition(tasksOf(race, place).map(byPosition))]),
);
export const roundRewards = byType(racesWithTasks, () =>
  byPosition([byPosition(ROUND_PAY.map((reward) => ({ reward })))]),
);

// Ranking rewards and packs

export const titles: TitleAward[] = [
  { id: 121, name: "榜上折桂", picture: "laurelTwig", color: 11, obtainDesc: "冲榜第1名获得" },
  { id: 122, name: "榜上夺彩", picture: "honor", color: 9, obtainDesc: "冲榜第2名获得" },
  { id: 123, name: "榜上扬名", picture: "rank", color: 7, obtainDesc: "冲榜第3名获得" },
  { id: 124, name: "沧海钓客", picture: "fish", color: 11, obtainDesc: "鱼王争霸第1名获得" },
];
const [, second, third, angler] = titles;

function titlesOf({ type }: Race) {
  if (type === "GuildCostRank") return [];
  return type === "FishGameRank" ? [angler, second, third] : titles.slice(0, 3);
}

const BANDS: [last: number, laurels: number][] = [
  [1, 300],
  [2, 240],
  [3, 200],
  [10, 120],
  [20, 60],
  [9999, 30],
];

export const bands = byType(allRaces, (race) =>
  byPosition([
    byPosition(
      BANDS.map(([rankLimit, laurels], i) => ({
        id: i + 1,
        limit: (BANDS[i - 1]?.[0] ?? 0) + 1,
        rankLimit,
        reward: [amountOf("laurels", laurels)],
        /** For the leader of each guild. */
        reward2: race.type === "GuildCostRank" ? [amountOf("laurels", laurels / 2)] : [],
        titleReward: titlesOf(race)[i]?.id ?? 0,
      })),
    ),
  ]),
);

/** Offered while the race runs. */
export const packs = racesWithTasks.flatMap(({ type, packed }) => {
  const pack = (id: number, name: string, price: 0 | 6 | 30 | 68, days: number, limit = 1) =>
    gift(
      ActivityType[type],
      id,
      name,
      price,
      price ? [packed!.of(days), diamonds(10 * price)] : [amountOf("laurels", 6)],
      { ...openFromChapter(price ? Math.max(opensAt.races, packed!.from) : opensAt.races), limit },
    );
  return [
    pack(1, "起跑小礼", 0, 0),
    pack(2, "提气小包", 6, 0.5, 2),
    pack(3, "加力大包", 30, 2, 2),
    pack(4, "夺魁宝箱", 68, 4, 2),
  ];
});

const { FishGameGift } = ActivityType;
const openWithFishing = openFromChapter(opensAt.fishing);
/** Sold from Monday to Friday. */
export const contestPacks = [
  gift(FishGameGift, 1, "备饵小礼", 0, [itemAmount(BAITS.silver, 2)], openWithFishing),
  gift(FishGameGift, 2, "一罐银饵", 6, [itemAmount(BAITS.silver, 6), diamonds(60)], {
    ...openWithFishing,
    limit: 3,
  }),
  gift(FishGameGift, 3, "一桶银饵", 30, [itemAmount(BAITS.silver, 30), diamonds(300)], openWithFishing),
];
