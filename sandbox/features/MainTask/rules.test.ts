/*
 * Checks the main tasks from two sides: a player in a `TestWorld` sends requests to the rules, and
 * the generated rows of `t_Task` are compared with what `balance` lets a player earn. The table
 * tests rely on the order of the rows, with `TASKS_PER_CHAPTER` of them in succession for each
 * chapter, so that a slice picks out a span of chapters. Several collect the offending tasks and
 * expect an empty list, so that a failure shows which tasks are wrong.
 */
import { describe, expect, test } from "vitest";
import { type CounterName, FightAttrType, GamePlayType, isOpen, measure, RecordType, TestType } from "#rules";
import {
  CHAPTERS,
  FIRST_MOUNT_COPIES,
  incomePerDay,
  OPENS_ANYWAY_AFTER,
  opensAt,
  paidByTasks,
  staminaPerMinute,
  TASKS_PER_CHAPTER,
} from "../../balance";
import { amountOf } from "../../currenciesAndMaterials";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { TestWorld } from "../../servers/testWorld";
import { levelRows } from "../Companion/companionKind";
import { hiddenWeapons } from "../HiddenWeapons/hiddenWeapons";
import { mounts } from "../Mount/mountCatalogue";
import { schedule } from "./chapterPrizes";
import tasks from "./tables/t_Task";

const main = (id: number) => ({ category: 1, id });

test("only the current main task can be claimed, and only when it is done", () => {
  const hero = new TestWorld().enter("fresh");
  // Jumps to task 2 without a claim for task 1, which from then on counts as received because its
  // id is lower than the current one.
  hero.request("Test_Cmd", { type: TestType.Task, value1: 2 });
  expect(() => hero.request("Task_GetReward", main(1))).toThrow("Task_RewardHasReceived");
  expect(() => hero.request("Task_GetReward", main(2))).toThrow("Task_TaskNotAchieved");
  hero.request("Role_AttrLevelUp", { id: FightAttrType.attack, level: 2 });
  // Task 2 is done by now, but a claim for task 3 still fails, because `claimMainTask` accepts the
  // current id alone.
  expect(() => hero.request("Task_GetReward", main(3))).toThrow("Task_TaskNotAchieved");
  hero.request("Task_GetReward", main(2));
  // The order of `markClaimed`, `grant` and `moveTo` in `claimMainTask`; swapping those calls
  // fails here.
  expect(hero.received.slice(0, 3)).toEqual([
    "Record_SyncRewardStatus",
    "Money_Update",
    "Task_UpdateTaskCategoryData",
  ]);
});

test("a player who ignores the main tasks still gets all features unlocked a few chapters later", () => {
  const hero = new TestWorld().enter("fresh");
  const locked = (won: number) => {
    hero.request("Test_Cmd", { type: TestType.Chapters, value1: won + 1 });
    return (["SkillEquip", "Pet", "Talent", "Mount"] as const).filter((name) => !isOpen(hero.player, name));
  };
  // Reaching the chapter of a feature isn't enough while its main tasks are undone, so even the
  // skills are still locked here.
  expect(locked(opensAt.skills)).toEqual(["SkillEquip", "Pet", "Talent", "Mount"]);
  expect(locked(opensAt.pets + OPENS_ANYWAY_AFTER)).toEqual(["Talent", "Mount"]);
  expect(locked(opensAt.mount + OPENS_ANYWAY_AFTER)).toEqual([]);
});

test("no main task needs a locked feature, or more than a player with normal progress has one chapter later", () => {
  const hero = new TestWorld().enter("fresh");
  // Their progress isn't checked, because ready-made test players haven't done them.
  const takesOneTap = (recordType: RecordType, p1: number) =>
    [RecordType.GetHangReward, RecordType.DailyTask, RecordType.ItemCost, RecordType.BattleSpeedUp].includes(
      recordType,
    ) ||
    (recordType === RecordType.GamePlayJoin && p1 === GamePlayType.Talent);
  const faults: string[] = [];
  for (let won = 0; won < CHAPTERS; won++) {
    // With the table's three tasks per chapter, `won` = 2 takes the rows 6 to 8, which are the
    // tasks 7 to 9.
    const ofChapter = tasks.rows.slice(TASKS_PER_CHAPTER * won, TASKS_PER_CHAPTER * (won + 1));
    hero.inTransaction((player) => {
      for (const { id, windowId } of ofChapter) if (!isOpen(player, windowId)) faults.push(`${id}: locked`);
      // Must come after the check for locked features, which is about the moment when the tasks
      // appear, and before the measuring, which allows one more chapter of progress.
      fastForwardTo(player, won + 1);
      for (const { id, recordType, p1, count, desc } of ofChapter) {
        // A numeric enum also maps its values back to their names, and the measures are registered
        // under those names.
        const has = measure(player, RecordType[recordType] as CounterName, p1);
        if (has < count && !takesOneTap(recordType, p1)) faults.push(`${id} ${desc}: ${has} of ${count}`);
      }
    });
  }
  expect(faults).toEqual([]);
});

describe("a player who plays on through the first evening", () => {
  /** The first chapter planned for the second day, and the last one that can be won on the first evening. */
  const [secondDay, lastOfEvening] = [41, 70];
  const tasksUntil = (chapter: number, wanted: RecordType) =>
    tasks.rows.slice(0, TASKS_PER_CHAPTER * chapter).filter(({ recordType }) => recordType === wanted);

  test.each([
    [mounts, RecordType.MountLevel, FIRST_MOUNT_COPIES * incomePerDay("mountFeed", opensAt.mount)],
    [hiddenWeapons, RecordType.HiddenWeaponsLevelCount, 0],
  ])("gets no main task that needs the next day's feed: $name", (kind, recordType, fromDungeon) => {
    const fromTasks = paidByTasks().filter(({ material }) => material === kind.feed);
    const held = fromTasks.reduce((sum, { amount }) => sum + amount, fromDungeon);
    // Feed eaten to reach a level. Level 1 is free, so level 3 adds up the first two rows.
    const eaten = (level: number) =>
      levelRows(kind)
        .slice(0, level - 1)
        .reduce((sum, { consum }) => sum + consum, 0);
    const levels = tasksUntil(lastOfEvening, recordType);
    // Without such tasks the next expectation would pass without checking anything.
    expect(levels.length).toBeGreaterThan(1);
    expect(levels.filter(({ count }) => eaten(count) > held)).toEqual([]);
  });

  test("makes the pieces that each main task asks for within ten minutes", () => {
    const wanted: number[] = [RecordType.FurnaceEquipTimes, RecordType.FurnaceSellEquip];
    const counts = tasks.rows
      .slice(TASKS_PER_CHAPTER * secondDay, TASKS_PER_CHAPTER * lastOfEvening)
      .filter(({ recordType }) => wanted.includes(recordType))
      .map(({ count }) => count);
    expect(counts.length).toBeGreaterThan(20);
    // Making and selling form one series, because the table raises both from the same previous
    // target. Counts of 40, 47 and 55 give steps of 7 and 8.
    const more = counts.slice(1).map((count, i) => count - counts[i]);
    // `nextPieces` adds 7.5 minutes' worth of stamina before it rounds, so the limit of ten leaves
    // some room for the rounding.
    expect(Math.max(...more)).toBeLessThan(10 * staminaPerMinute);
  });
});

test("no main task repeats the goal of an earlier one", () => {
  const highestCounts = new Map<string, number>();
  // The filter also updates the map, so it depends on the rows being in the order in which players
  // get them. An equal target counts as a repeat: of 3, 5, 5 the last is reported.
  const repeated = tasks.rows.filter(({ recordType, p1, count }) => {
    const before = highestCounts.get(`${recordType} ${p1}`) ?? 0;
    highestCounts.set(`${recordType} ${p1}`, Math.max(before, count));
    return count <= before;
  });
  expect(repeated.map(({ id, desc, count }) => `${id} ${desc} ${count}`)).toEqual([]);
});

test.each([RecordType.FurnaceLevel, RecordType.MainTaskLevel])(
  "the main tasks include every level of the furnace and every grade (record type %i)",
  (kind) => {
    const steps = tasks.rows.filter(({ recordType }) => recordType === kind).map(({ count }) => count);
    // The targets must be 2, 3, 4 and so on, without a gap or a repeat. An empty list would pass
    // too, hence the check of the length.
    expect(steps).toEqual(steps.map((_, index) => 2 + index));
    expect(steps.length).toBeGreaterThan(20);
  },
);

test("features take turns paying their collectibles, and none starts again before all have paid theirs", () => {
  const lines = (...amounts: number[]) => amounts.map((amount) => amountOf("ore", amount));
  const prizes = schedule([
    { from: 8, inTurn: lines(1, 2, 3) },
    { from: 12, inTurn: lines(10) },
    { chapter: 10, reward: lines(99) },
  ]);
  const paid = [5, 10, 15, 20, 25, 30].map((chapter) => prizes.get(chapter)?.map(({ amount }) => amount));
  // At 5 no feature has started. At 10 the fixed reward precedes the first collectible. At 15 the
  // second feature goes first, as it has never paid. At 20 and 25 it waits, having paid its only
  // collectible, until the other has paid 2 and 3. At 30 both are through, and the one that paid
  // longer ago starts again.
  expect(paid).toEqual([undefined, [99, 1], [10], [2], [3], [10]]);
});
