/*
 * Works out the contents of both weeks: tasks, chests, packs and the title in the first week's
 * last chest. Each day combines winning chapters with four chosen tasks, and `tasksOf` turns them
 * into rows whose targets follow a normal player's progress. The task templates are collected from
 * the features while this module loads, so a choice without a template fails at once and not
 * during play.
 */
import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { ModuleOpenConditionType } from "../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { RecordType } from "../../../src/GamePackage/Configs/GameDefType/RecordType";
import { ModuleId } from "../../../src/GamePackage/Game/Consts/ModuleId";
import {
  chapterAtMinute,
  eventPrize,
  FIRST_DAY_PLAY_MINUTES,
  type Material,
  MINUTES_A_DAY,
  oneTo,
} from "../../balance";
import { amountOf, coupons, itemAmount, type ResourceAmount } from "../../currenciesAndMaterials";
import { rowsFromFeatures } from "../../rowsFromFeatures";
import { byPosition } from "../../table";
import { type TitleAward, titleRow } from "../Appearance/appearanceCatalogue";
import { daysOfIncome, gift } from "../Gift/giftFormat";
import { describeTask, type TaskTemplate, winning } from "../MainTask/taskTemplates";

/**
 * Days of tasks in one week, and days with new packs.
 */
export const DAYS = 7;
/** For each task. All tasks of a week together open all its chests. */
export const POINTS = 4;
/**
 * Points and chests have to add up: 7 days * 5 tasks * 4 points = 140, which is what the seventh
 * chest needs, 7 * 20. Changing the number of tasks, `POINTS` or this value breaks the balance
 * unless the others follow.
 */
const POINTS_PER_CHEST = 20;

/**
 * The description names the 140 points as plain text, so it must be changed by hand along with
 * them.
 */
export const discipleTitle: TitleAward & { itemId: number } = {
  id: 91,
  name: "入室弟子",
  picture: "meditation",
  color: 7,
  obtainDesc: "集满七日目标的140分获得",
  itemId: 45_191,
};
export const discipleTitleRow = titleRow(discipleTitle);

const {
  ChapterPass,
  SummonCount,
  CopyLevel,
  GamePlayJoin: Tower,
  FurnaceLevel,
  MountLevel,
  AttrLevel,
  ColletionLevelCount: Treasures,
  HiddenWeaponsLevelCount: HiddenWeapon,
  BackLevelCount: BackDecoration,
  WarriorSpiritCount: Wishes,
  PlayerLevel,
} = RecordType;
/**
 * Values of `p1`: the first two for `SummonCount`, the next two for `AttrLevel`.
 */
const [SKILLS, PETS] = [2, 3];
const [ATTACK, HP] = [1, 2];

/**
 * A bare record type accepts a template with any `p1`; a pair asks for that exact one.
 */
type Choice = RecordType | [what: RecordType, p1: number];

/** By day, besides winning chapters. None repeats a task of the day before. */
// biome-ignore format: a table
const choices: Record<"first" | "second", Choice[][]> = {
  first: [
    [[SummonCount, SKILLS], [SummonCount, PETS], FurnaceLevel, [CopyLevel, 1]],
    [Tower, MountLevel, [AttrLevel, ATTACK], [CopyLevel, 2]],
    [[SummonCount, SKILLS], Treasures, HiddenWeapon, [CopyLevel, 7]],
    [Tower, FurnaceLevel, [SummonCount, PETS], [CopyLevel, 3]],
    [[AttrLevel, HP], PlayerLevel, BackDecoration, [CopyLevel, 1]],
    [Tower, MountLevel, Treasures, [SummonCount, SKILLS]],
    [FurnaceLevel, HiddenWeapon, [SummonCount, PETS], [CopyLevel, 2]],
  ],
  second: [
    [Tower, Wishes, MountLevel, [CopyLevel, 3]],
    [[SummonCount, SKILLS], BackDecoration, Treasures, [CopyLevel, 7]],
    [Tower, HiddenWeapon, PlayerLevel, [SummonCount, PETS]],
    [[AttrLevel, ATTACK], Wishes, MountLevel, [CopyLevel, 1]],
    [Tower, BackDecoration, [SummonCount, SKILLS], [CopyLevel, 2]],
    [[AttrLevel, HP], Treasures, HiddenWeapon, [SummonCount, PETS]],
    [Tower, Wishes, PlayerLevel, [CopyLevel, 7]],
  ],
};

/** One for each task, in turn. */
const PAY = [
  "skillTickets",
  "petTickets",
  "ore",
  "mountFeed",
  "crystals",
  "oldCoins",
  "researchHaste",
] as const satisfies Material[];

/**
 * Must be loaded before the weeks below are built, since `templateOf` searches it.
 */
const taskTemplates = await rowsFromFeatures<TaskTemplate>("mainTasks");

function templateOf(choice: Choice) {
  const [what, p1] = Array.isArray(choice) ? choice : [choice];
  // Winning chapters has its own template and isn't searched for.
  if (what === ChapterPass) return winning;
  // The first match counts, and templates marked `isTry` are passed over.
  const found = taskTemplates.find(
    ({ recordType, isTry, ...template }) => recordType === what && !isTry && (!p1 || template.p1 === p1),
  );
  if (!found) throw new Error(`no task template has the record type ${RecordType[what]} ${p1 ?? ""}`.trim());
  return found;
}

/**
 * Chapters that a player with normal progress has won at the end of a day, even if they began to play in the evening of
 * the first day.
 */
const wonBy = (day: number) =>
  Math.floor(chapterAtMinute(day === 1 ? FIRST_DAY_PLAY_MINUTES : (day - 1) * MINUTES_A_DAY));

/**
 * `firstDay` counts from the player's start, so the second week begins at 8 and gets targets for a
 * player who is further on.
 */
function tasksOf(week: keyof typeof choices, firstDay: number, firstRecord: number) {
  const days = choices[week].map((others, i) =>
    [ChapterPass, ...others].map((choice, index) => {
      const template = templateOf(choice);
      // The tens hold the day and the ones the task. The first week runs from 24011 to 24075, the
      // second from 44011 to 44075, so no id occurs in both.
      const recordId = firstRecord + 10 * (i + 1) + index + 1;
      // The target is based on the chapters won by the end of that day.
      const count = template.target(wonBy(firstDay + i));
      // Numbers the tasks of the week in sequence, five a day, and goes round the seven materials.
      // The second day starts at 5 with "oldCoins" and reaches "skillTickets" again at its third
      // task, (5 + 2) % 7 = 0. Over 35 tasks each material comes up five times.
      const material = PAY[(5 * i + index) % PAY.length];
      return {
        recordId,
        recordType: template.recordType,
        p1: template.p1 ?? 0,
        count,
        desc: describeTask(template, count),
        reward: [amountOf(material, eventPrize(material))],
        windowId: ModuleId[template.module ?? "mainWindow"].id,
      };
    }),
  );
  // Rows are keyed by day, then by place within the day. The rules compare the day key with the
  // current day.
  return byPosition(days.map(byPosition));
}

export const firstWeek = tasksOf("first", 1, 24_000);
export const secondWeek = tasksOf("second", 1 + DAYS, 44_000);

/**
 * The chests need 20, 40, 60 points and so on. These numbers must differ, as the rules record
 * opened chests by them.
 */
const chests = (prizes: ResourceAmount[]) =>
  byPosition(prizes.map((prize, i) => ({ id: i + 1, num: POINTS_PER_CHEST * (i + 1), reward: [prize] })));

/**
 * The last entry needs all 140 points and gives the title.
 */
export const firstChests = chests([
  amountOf("skillTickets", 10),
  coupons(4),
  amountOf("petTickets", 10),
  amountOf("diamonds", 100),
  coupons(10),
  amountOf("researchHaste", 30),
  itemAmount(discipleTitle.itemId),
]);
export const secondChests = chests([
  amountOf("skillTickets", 10),
  coupons(2),
  amountOf("petTickets", 10),
  amountOf("diamonds", 100),
  coupons(4),
  amountOf("magicTickets", 3),
  coupons(8),
]);

/** All can already be used when the first week of tasks begins. */
const PACKED = ["skillTickets", "petTickets", "mountFeed", "ore", "oldCoins"] as const;

/** Each pack is sold from its day on, until the event ends. */
const packsOf = (type: ActivityType, names: [free: string, paid: string]) =>
  oneTo(DAYS).flatMap((day) => {
    // The rules read the day from the first lock, so it must stay in front if more are added.
    const lock = [{ type: ModuleOpenConditionType.ActiveDay, val: day }];
    // The offset of 3 isn't a multiple of the five materials, so the two always differ. Day 1
    // takes "petTickets" and "oldCoins", day 5 "skillTickets" and "ore".
    const [one, other] = [PACKED[day % PACKED.length], PACKED[(day + 3) % PACKED.length]];
    // Two packs a day, the free one with the odd number: day 3 has 5 and 6. The free one must be
    // taken before the event counts as done.
    return [
      gift(type, 2 * day - 1, names[0], 0, [amountOf(one, eventPrize(one))], { lock }),
      gift(
        type,
        2 * day,
        names[1],
        6,
        [daysOfIncome(one, 0.5), daysOfIncome(other, 0.5), amountOf("diamonds", 60)],
        {
          lock,
        },
      ),
    ];
  });

/**
 * Both weeks share one list; the rules tell them apart by `activityType`.
 */
export const packs = [
  ...packsOf(ActivityType.SevenDayTask, ["每日一礼", "精进礼包"]),
  ...packsOf(ActivityType.SecondWeekTask, ["每日一礼", "进阶礼包"]),
];
