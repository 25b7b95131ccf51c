/*
 * Checks how `DynamicConfigData` finds a table, a row or a text. Each test first puts its own
 * tables in place with `useTables` and then reads through the members, which fetch their table at
 * each read. That is why a test can change the tables halfway and see the new ones at once.
 */
import { afterEach, expect, test } from "vitest";
import { DynamicConfigData } from "./DynamicConfigData";
import { useTables } from "./testTables";

afterEach(() => {
  // The override is global and wins over every table of texts, so one left behind would reach
  // later tests.
  globalThis.tempDesc = undefined;
});

test("each member of `DynamicConfigData` returns the table of its name, or the table that it is an alias of", () => {
  const tables = { t_item: {}, t_ChapterWarOrder: {}, t_ChapterWarOrder2: {}, t_PrayLotteryTask: {} };
  useTables(tables);
  expect(DynamicConfigData.t_item).toBe(tables.t_item);
  expect(DynamicConfigData.t_ChapterWarOrder1).toBe(tables.t_ChapterWarOrder);
  expect(DynamicConfigData.t_ChapterWarOrder2).toBe(tables.t_ChapterWarOrder2);
  expect(DynamicConfigData.t_RecruitTask).toBe(DynamicConfigData.t_PrayLotteryTask);
  // `t_Equip` is undefined because no such table was given, while the name below isn't a member at
  // all.
  expect(DynamicConfigData.t_Equip).toBeUndefined();
  expect("t_TurntablePond" in DynamicConfigData).toBe(false);
});

test("fights and monsters are taken from the first table that has them", () => {
  useTables({
    t_fight: { 1: { from: "t_fight" } },
    t_fight2: { 1: { from: "t_fight2" } },
    t_fight3: { 3: { from: "t_fight3" } },
    t_monster6: { 7: { from: "t_monster6" } },
  });
  // Row 1 is in two tables and the earlier one wins; row 3 is found only in the last.
  expect(DynamicConfigData.t_fight[1]).toEqual({ from: "t_fight" });
  expect(DynamicConfigData.t_fight[3]).toEqual({ from: "t_fight3" });
  expect(DynamicConfigData.t_fight[4]).toBeUndefined();
  expect(DynamicConfigData.t_monster[7]).toEqual({ from: "t_monster6" });
});

// Chapters after 50,000 repeat the rows 49,001 to 50,000, and each round adds 10 to `chapterMap`
// and 1 to `level1`. Chapter 51,001 opens the second round: row 49,001 with map 3 + 20 = 23 and
// level 5 + 2 = 7. Chapter 100,000 ends the fiftieth, with 503 and 55.
test.each([
  [49_500, { chapterId: 49_500, chapterMap: 3, level1: 5, num: 49_500 }],
  [50_000, { chapterId: 50_000, chapterMap: 3, level1: 5, num: 50_000 }],
  [50_001, { chapterId: 50_001, chapterMap: 13, level1: 6, num: 49_001 }],
  [51_000, { chapterId: 51_000, chapterMap: 13, level1: 6, num: 50_000 }],
  [51_001, { chapterId: 51_001, chapterMap: 23, level1: 7, num: 49_001 }],
  [100_000, { chapterId: 100_000, chapterMap: 503, level1: 55, num: 50_000 }],
  [50_001.5, undefined],
  [100_001, undefined],
])("the table row of chapter %d, also beyond the last one in the table", (id, chapter) => {
  const written: Record<number, object> = { 60000: { num: "not to be seen" } };
  // `num` repeats the row's own id, so a derived chapter shows which row it was made from.
  for (let n = 49_001; n <= 50_000; n++) written[n] = { chapterId: n, chapterMap: 3, level1: 5, num: n };
  useTables({ t_Chapter: written });
  expect(DynamicConfigData.t_Chapter[id]).toEqual(chapter);
  // A derived row is built anew at each read, so it can't be compared by identity.
  if (id > 50_000 && chapter)
    expect(DynamicConfigData.t_Chapter[id]).not.toBe(DynamicConfigData.t_Chapter[id]);
});

test("texts come from the override, or else from the table, or else are missing", () => {
  useTables({});
  expect(DynamicConfigData.Desc).toEqual({});
  useTables({ Desc: { common_w: "万" } });
  expect(DynamicConfigData.Desc.common_w).toBe("万");
  globalThis.tempDesc = { common_w: "w" } as Texts;
  expect(DynamicConfigData.Desc.common_w).toBe("w");
});
