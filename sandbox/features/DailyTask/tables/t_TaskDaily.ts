/*
 * Builds two tables: the daily tasks, and the chests that their points open. The `tasks` list
 * supplies both the points and the diamonds, because a day's diamond income is shared out in
 * proportion to points. Rows from other features follow the listed ones, and loading the module
 * waits for them. The chests' thresholds come from their positions, so they have to stay in step
 * with the total of points.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { ModuleId, type ModuleName } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import { dailyTaskStamina, firstDropChapter, incomePerDay, opensAt } from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { table } from "../../../table";
import { type eventTask, FIRST_RECORD } from "../eventTask";

/**
 * Tasks can only ask for actions that are counted anew each day, not for values such as levels. Players can skip any
 * two and still open the last chest.
 */
// biome-ignore format: a table
const tasks: [RecordType, count: number, name: string, points: number, where: ModuleName][] = [
  [RecordType.DayLogin, 1, "登录游戏%s次", 10, "mainWindow"],
  [RecordType.GetHangReward, 1, "领取%s次挂机收益", 15, "HangUp"],
  [RecordType.FurnaceEquipTimes, 100, "炼制%s件装备", 20, "mainWindow"],
  [RecordType.FurnaceSellEquip, 50, "出售%s件装备", 15, "mainWindow"],
  [RecordType.AttrLevelEx, 10, "练功%s次", 15, "mainWindow"],
  [RecordType.SummonCount, 15, "召唤%s次", 15, "Summon"],
  [RecordType.CopyTimes, 2, "通关或扫荡%s次副本", 15, "Copy"],
  [RecordType.MonsterCount, 100, "击败%s只怪物", 15, "mainWindow"],
  [RecordType.ChapterPassTimes, 1, "击败%s次关卡首领", 10, "mainWindow"],
  [RecordType.OpenFlyBox, 1, "打开%s个飞舞宝箱", 10, "mainWindow"],
];

/**
 * The points in the list add up to 140; rows from other features don't count here. A task added to
 * the list lowers the rate for the others. Rewards are then rounded to multiples of 5: at 100
 * diamonds a day, 15 points give 10.7, so 10, and 20 points give 14.3, so 15.
 */
const diamondsPerPoint =
  incomePerDay("diamonds", opensAt.dailyTasks, "dailyTasks") / tasks.reduce((sum, task) => sum + task[3], 0);

/**
 * Ids and record ids follow the position in `tasks`, so a task inserted in the middle renumbers
 * those after it.
 */
export const t_TaskDaily = table({
  key: "id",
  // Yields false for a good name, otherwise the message.
  check: ({ name }) => !name.includes("%s") && 'name has no "%s" for the target',
  rows: [
    ...tasks.map(([recordType, count, name, activeValue, where], i) => ({
      id: i + 1,
      recordId: FIRST_RECORD + i + 1,
      recordType,
      count,
      name,
      activeValue,
      activeType: 0,
      // 1 if claiming needs a video.
      ad: 0,
      reward: [amountOf("diamonds", 5 * Math.round((diamondsPerPoint * activeValue) / 5))],
      windowId: ModuleId[where].id,
      sort: i + 1,
    })),
    ...(await rowsFromFeatures<ReturnType<typeof eventTask>>("t_TaskDaily")),
  ],
});

/**
 * One day's income from daily tasks, taken at the chapter where the material first drops.
 */
const firstDayOf = (material: "skillTickets" | "petTickets" | "furnaceHaste" | "resetFragments") =>
  amountOf(material, incomePerDay(material, firstDropChapter(material), "dailyTasks"));

/**
 * The order decides the threshold: stamina needs 20 points, reset fragments 100.
 */
const chests = [
  amountOf("stamina", dailyTaskStamina),
  firstDayOf("furnaceHaste"),
  firstDayOf("skillTickets"),
  firstDayOf("petTickets"),
  firstDayOf("resetFragments"),
];
/**
 * Skipping the two richest tasks (20 and 15 points) leaves 105 of 140, enough for the fifth chest
 * at 100. A sixth at 120 would be out of reach then.
 */
const POINTS_PER_CHEST = 20;

/** The rules add rewards that depend on the player's chapter. */
export const t_TaskDailyBox = table({
  key: "id",
  rows: chests.map((reward, i) => ({ id: i + 1, point: POINTS_PER_CHEST * (i + 1), reward: [reward] })),
});
