import { expect, test } from "vitest";
import { type CounterName, FightAttrType, GamePlayType, isOpen, measure, RecordType, TestType } from "#rules";
import { CHAPTERS, OPENS_ANYWAY_AFTER, opensAt, TASKS_PER_CHAPTER } from "../../balance";
import { amountOf } from "../../catalogue";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { TestWorld } from "../../servers/testWorld";
import { schedule } from "./chapterPrizes";
import tasks from "./tables/t_Task";

const main = (id: number) => ({ category: 1, id });

test("only the current task is paid, and only when it is done", () => {
  const hero = new TestWorld().enter("fresh");
  hero.ask("Test_Cmd", { type: TestType.Task, value1: 2 });
  expect(() => hero.ask("Task_GetReward", main(1))).toThrow("Task_RewardHasReceived");
  expect(() => hero.ask("Task_GetReward", main(2))).toThrow("Task_TaskNotAchieved");
  hero.ask("Role_AttrLevelUp", { id: FightAttrType.attack, level: 2 });
  expect(() => hero.ask("Task_GetReward", main(3))).toThrow("Task_TaskNotAchieved");
  hero.ask("Task_GetReward", main(2));
  expect(hero.heard.slice(0, 3)).toEqual([
    "Record_SyncRewardStatus",
    "Money_Update",
    "Task_UpdateTaskCategoryData",
  ]);
});

test("who leaves the main tasks alone finds all doors open a few chapters later", () => {
  const hero = new TestWorld().enter("fresh");
  const locked = (won: number) => {
    hero.ask("Test_Cmd", { type: TestType.Chapters, value1: won + 1 });
    return (["SkillEquip", "Pet", "Talent", "Mount"] as const).filter((name) => !isOpen(hero.player, name));
  };
  expect(locked(opensAt.skills)).toEqual(["SkillEquip", "Pet", "Talent", "Mount"]);
  expect(locked(opensAt.pets + OPENS_ANYWAY_AFTER)).toEqual(["Talent", "Mount"]);
  expect(locked(opensAt.mount + OPENS_ANYWAY_AFTER)).toEqual([]);
});

test("no task leads to a locked door, or asks for more than a player on time has a chapter later", () => {
  const hero = new TestWorld().enter("fresh");
  // Ready-made players have no past in what takes a single tap.
  const takesOneTap = (recordType: RecordType, p1: number) =>
    [RecordType.GetHangReward, RecordType.DailyTask, RecordType.ItemCost, RecordType.BattleSpeedUp].includes(
      recordType,
    ) ||
    (recordType === RecordType.GamePlayJoin && p1 === GamePlayType.Talent);
  const faults: string[] = [];
  for (let won = 0; won < CHAPTERS; won++) {
    const ofChapter = tasks.rows.slice(TASKS_PER_CHAPTER * won, TASKS_PER_CHAPTER * (won + 1));
    hero.inTransaction((player) => {
      for (const { id, windowId } of ofChapter) if (!isOpen(player, windowId)) faults.push(`${id}: locked`);
      fastForwardTo(player, won + 1);
      for (const { id, recordType, p1, count, desc } of ofChapter) {
        const has = measure(player, RecordType[recordType] as CounterName, p1);
        if (has < count && !takesOneTap(recordType, p1)) faults.push(`${id} ${desc}: ${has} of ${count}`);
      }
    });
  }
  expect(faults).toEqual([]);
});

test("no task asks for what an earlier one has asked for already", () => {
  const asked = new Map<string, number>();
  const repeated = tasks.rows.filter(({ recordType, p1, count }) => {
    const before = asked.get(`${recordType} ${p1}`) ?? 0;
    asked.set(`${recordType} ${p1}`, Math.max(before, count));
    return count <= before;
  });
  expect(repeated.map(({ id, desc, count }) => `${id} ${desc} ${count}`)).toEqual([]);
});

test.each([RecordType.FurnaceLevel, RecordType.MainTaskLevel])(
  "no step of the furnace or the grade is left out (record type %i)",
  (kind) => {
    const steps = tasks.rows.filter(({ recordType }) => recordType === kind).map(({ count }) => count);
    expect(steps).toEqual(steps.map((_, place) => 2 + place));
    expect(steps.length).toBeGreaterThan(20);
  },
);

test("collections take turns from their opening on, and are paid out before any begins again", () => {
  const lines = (...amounts: number[]) => amounts.map((amount) => amountOf("ore", amount));
  const prizes = schedule([
    { from: 8, inTurn: lines(1, 2, 3) },
    { from: 12, inTurn: lines(10) },
    { chapter: 10, reward: lines(99) },
  ]);
  const paid = [5, 10, 15, 20, 25, 30].map((chapter) => prizes.get(chapter)?.map(({ amount }) => amount));
  expect(paid).toEqual([undefined, [99, 1], [10], [2], [3], [10]]);
});
