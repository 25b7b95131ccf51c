/**
 * The lamp pond is a kind of bingo. It pays for each draw, for each complete line of lamps, and for the number of
 * lines.
 */
import { RecordType } from "../../../src/GamePackage/Configs/GameDefType/RecordType";
import { coupons, eventPrizes, itemAmount } from "../../currenciesAndMaterials";
import type { TitleAward } from "../Appearance/appearanceCatalogue";
import { TOKEN } from "../EventParts/drawTokens";
import { diamonds } from "../Gift/giftFormat";

export const SIDE = 5;

export const titles = [
  { id: 112, name: "鱼跃莲池", picture: "carp", color: 8, obtainDesc: "锦鲤连线获得", itemId: 45_212 },
] satisfies TitleAward[];

/** The most likely one must be last: the window with the odds shows it larger. `odds`: ten-thousandths. */
export const draws = [
  { odds: 400, reward: diamonds(10) },
  ...(["skillTickets", "petTickets", "mountFeed", "feathers", "crystals", "essence"] as const).map(
    (good) => ({
      odds: 1000,
      reward: eventPrizes(good),
    }),
  ),
  { odds: 3600, reward: diamonds(1) },
];

const upTo = Array.from({ length: SIDE }, (_, i) => i);
const at = (row: number, column: number) => row * SIDE + column + 1;
/** In the order of their prizes around the board: the client finds these by the line's number. */
export const lines = [
  { places: upTo.map((i) => at(SIDE - 1 - i, i)), reward: diamonds(10) },
  ...upTo.map((row) => ({
    places: upTo.map((column) => at(row, column)),
    reward: [
      eventPrizes("ore"),
      eventPrizes("oldCoins"),
      diamonds(4),
      eventPrizes("washStones"),
      diamonds(4),
    ][row],
  })),
  { places: upTo.map((i) => at(i, i)), reward: diamonds(10) },
  ...upTo.toReversed().map((column) => ({
    places: upTo.map((row) => at(row, column)),
    reward: [
      diamonds(4),
      eventPrizes("contractPoints"),
      diamonds(4),
      eventPrizes("spiritDust"),
      eventPrizes("magicDust"),
    ][column],
  })),
];

/** For the last number the player chooses one of several rewards. */
export const counts: [lines: number, rewards: ReturnType<typeof itemAmount>[]][] = [
  [1, [eventPrizes("skillTickets", 2)]],
  [2, [eventPrizes("petTickets", 2)]],
  [3, [eventPrizes("feathers", 2)]],
  [5, [coupons(1)]],
  [
    8,
    [
      itemAmount(titles[0].itemId),
      coupons(2),
      diamonds(60),
      eventPrizes("essence", 8),
      eventPrizes("magicTickets", 8),
    ],
  ],
];

/** For the first place of each ranking. */
export const rankingPrizes = { lucky: [diamonds(30)], unlucky: [diamonds(30)] };

// biome-ignore format: a table
const taskDesigns: [RecordType, name: string, ...counts: number[]][] = [
  [RecordType.DayLogin, "登录%s天", 1, 2, 3],
  [RecordType.DailyTask, "完成%s个每日任务", 5, 10, 20],
  [RecordType.GetHangReward, "领取%s次挂机收益", 2, 4, 6],
  [RecordType.CopyTimes, "通关或扫荡%s次副本", 4, 10, 16],
  [RecordType.SummonCount, "召唤%s次", 30, 60, 90],
  [RecordType.OpenFlyBox, "打开%s个飞舞宝箱", 2, 4, 6],
];
const TOKENS_PER_TASK = 3;

/** They give enough draw tokens for two full boards in three days. */
export const tasks = taskDesigns
  .flatMap(([recordType, name, ...all]) => all.map((count) => ({ recordType, name, count })))
  .map((task, i) => ({
    ...task,
    id: i + 1,
    recordId: i + 1,
    seq: 1,
    reward: [itemAmount(TOKEN.lamp, TOKENS_PER_TASK)],
    sort: i + 1,
  }));
