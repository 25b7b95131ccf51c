/*
 * Checks the smaller table readers: constants, random names, icon paths, task texts and groups of
 * leaderboards. Each test sets only the tables it needs. The name tests instead work on the real
 * word lists, which are shared, so they fix `Math.random` or empty a list for a while and put
 * everything back afterwards.
 */
import { afterEach, expect, onTestFinished, test, vi } from "vitest";
import { RankType } from "../../Configs/GameDefType/RankType";
import { RecordType } from "../../Configs/GameDefType/RecordType";
import { SexType } from "../../Configs/GameDefType/SexType";
import { NickNameLib } from "../../Configs/NickNameLib";
import { useTables } from "../../Configs/testTables";
import { ConstConfiger } from "./ConstConfiger";
import { NameConfiger } from "./NameConfiger";
import { PathConfiger } from "./PathConfiger";
import { RankConfiger } from "./RankConfiger";
import { TaskConfiger } from "./TaskConfiger";

// Otherwise a fixed `Math.random` would carry over into the next test.
afterEach(() => vi.restoreAllMocks());

test("missing constants are 0, an empty text or a new empty list", () => {
  useTables({ t_const: { ReName: { value: 200 }, InitialName: { valueStr: "少侠" } } });
  expect(ConstConfiger.getValueByKey("ReName")).toBe(200);
  expect(ConstConfiger.getValueStrByKey("InitialName")).toBe("少侠");
  expect(ConstConfiger.getValueByKey("guide")).toBe(0);
  expect(ConstConfiger.getValueStrByKey("guide")).toBe("");
  expect(ConstConfiger.getValueArrayByKey("guide")).toEqual([]);
  // Every call returns its own array, so a caller that changes one doesn't affect the others.
  expect(ConstConfiger.getValueArrayByKey("guide")).not.toBe(ConstConfiger.getValueArrayByKey("guide"));
  // Now the whole table is missing, not just a row.
  useTables({});
  expect(ConstConfiger.getValueByKey("ReName")).toBe(0);
});

test("a random name is made of words for its sex, and is empty if there are no words", () => {
  // Just below 1, so that the last entry of a list is picked; this holds for lists of up to 1000
  // words.
  const random = vi.spyOn(Math, "random").mockReturnValue(0.999);
  expect(NameConfiger.randomSex()).toBe(SexType.Female);
  const last = (words: string[]) => words.at(-1)!;
  expect(NameConfiger.randomName(SexType.Male)).toBe(last(NickNameLib.name) + last(NickNameLib.male));
  expect(NameConfiger.randomName(SexType.Female)).toBe(last(NickNameLib.name) + last(NickNameLib.female));
  // 0 picks the first entry, and the first sex in the list is the male one.
  random.mockReturnValue(0);
  expect(NameConfiger.randomSex()).toBe(SexType.Male);
  expect(NameConfiger.getType3()).toBe(NickNameLib.noun[0]! + NickNameLib.verb[0]);
  // Empties the shared array itself, because `NameConfiger` reads the same object. Both kinds of
  // name checked below need a noun, one as its first word and one as its second.
  const nouns = NickNameLib.noun.splice(0);
  onTestFinished(() => void NickNameLib.noun.push(...nouns));
  expect([NameConfiger.getType4(), NameConfiger.getType5()]).toEqual(["", ""]);
});

test("a random name repeats no character where its two words meet", () => {
  const [verbs, nouns] = [NickNameLib.verb.splice(0), NickNameLib.noun.splice(0)];
  NickNameLib.verb.push("种药");
  NickNameLib.noun.push("药师", "掌柜");
  onTestFinished(() => {
    // Replaces the one test word with the original list, in the same array.
    NickNameLib.verb.splice(0, 1, ...verbs);
    NickNameLib.noun.splice(0, 2, ...nouns);
  });
  // About half of the names begin with the only verb, and "掌柜" is then the only noun allowed, so
  // it is practically certain to appear among 40.
  const names = Array.from({ length: 40 }, () => NameConfiger.getType2());
  expect(names).toContain("种药掌柜");
  expect(names).not.toContain("种药药师");
});

test("an item's icon is the one in its row, or else its code", () => {
  useTables({ t_item: { 5: { icon: "sword" } }, t_Hero: { 1: { itemId: 5 } } });
  expect(PathConfiger.getItemIcon(5)).toBe("Icon/item/sword.png");
  // Item 6 has no row, so its code becomes the file's name.
  expect(PathConfiger.getItemIcon(6)).toBe("Icon/item/6.png");
  expect(PathConfiger.getItemIcon(0)).toBe("");
  // Hero 1 leads to item 5 and so to the sword; hero 2 has no row.
  expect(PathConfiger.getHeroIcon(1)).toBe("Icon/item/sword.png");
  expect(PathConfiger.getHeroIcon(2)).toBe("");
});

// The same count of 12 is a chapter in the first task and a number of monsters in the second.
test("a task that requires a chapter names that chapter", () => {
  useTables({ Desc: { Chapter_Name: "第%s关" } });
  expect(TaskConfiger.getTaskDesc({ recordType: RecordType.ChapterPass, count: 12 }, "通关%s")).toBe(
    "通关第12关",
  );
  expect(TaskConfiger.getTaskDesc({ recordType: RecordType.MonsterCount, count: 12 }, "击败%s只")).toBe(
    "击败12只",
  );
});

test("leaderboards of a group are tabs of one screen, in the table's order", () => {
  const board = (rankType: RankType, group: number, attrName2?: string) => ({ rankType, group, attrName2 });
  const [chapter, guild, arena] = [
    board(RankType.Chapter, 1, "关卡"),
    board(RankType.GuildCombat, 2),
    board(RankType.SingleArena, 1),
  ];
  useTables({ t_rank: { 1: chapter, 2: guild, 3: arena } });
  expect(RankConfiger.getGroupByType(RankType.SingleArena)).toEqual([chapter, arena]);
  // The title belongs to the first leaderboard of the group, here the chapter's, even though the
  // type asked for is the arena.
  expect(RankConfiger.getAttrName2(RankType.SingleArena)).toBe("关卡");
  expect(RankConfiger.getAttrName2(RankType.GuildCombat)).toBe("");
  // A type that isn't in the table has no group, and so an empty title.
  expect(RankConfiger.getAttrName2(RankType.Tower)).toBe("");
});
