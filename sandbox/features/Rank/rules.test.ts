import { expect, test } from "vitest";
import { AppearanceType, DAY, RankType, TestType } from "#rules";
import { FELLOWS, opensAt } from "../../balance";
import { TestWorld } from "../../servers/testWorld";

type Hero = ReturnType<TestWorld["enter"]>;

const board = (hero: Hero, rankType = RankType.Chapter) => hero.ask("Rank_GetRankData", { rankType });

test("real accounts stand among fellows who each have a face, and don't ride and wear the same", () => {
  const world = new TestWorld();
  const other = world.enter("tenMinutes");
  const hero = world.enter("oneHour");
  const { rankData = [], myRankData } = board(hero);
  const fellows = rankData.filter(({ id }) => id !== hero.player.id && id !== other.player.id);
  expect([rankData.length, fellows.length]).toEqual([FELLOWS + 2, FELLOWS]);
  expect(rankData[(myRankData?.rank ?? 0) - 1].id).toBe(hero.player.id);
  const kinds = (rows: typeof fellows, type: AppearanceType) =>
    new Set(rows.map(({ miniPlayer }) => miniPlayer?.useAppearance?.[type]?.useId)).size;
  expect(kinds(fellows, AppearanceType.HairColor)).toBe(FELLOWS);
  for (const type of [AppearanceType.Career, AppearanceType.Mount, AppearanceType.Artifact])
    expect(kinds(fellows.slice(0, 10), type)).toBeGreaterThan(2);
});

test("who outruns the fellows is first for a day, and then has them close by again, on the spirits' board too", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const chapter = opensAt.spirits + 40;
  hero.ask("Test_Cmd", { type: TestType.Chapters, value1: chapter + 1 });
  expect([board(hero).myRankData?.rank, board(hero, RankType.WarriorSpirit).rankData ?? []]).toEqual([1, []]);
  world.skip(DAY);
  const { rankData = [], myRankData } = board(hero);
  expect(myRankData?.rank).toBeGreaterThan(1);
  expect(rankData[0].value).toBeLessThan(chapter + 10);
  expect(board(hero, RankType.WarriorSpirit).rankData?.length).toBeGreaterThan(5);
});
