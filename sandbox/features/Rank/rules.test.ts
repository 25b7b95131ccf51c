import { expect, test } from "vitest";
import { AppearanceType, DAY_MS, power, RankType, TestType } from "#rules";
import { BOTS_PER_REALM, opensAt } from "../../balance";
import { TestWorld } from "../../servers/testWorld";

type Hero = ReturnType<TestWorld["enter"]>;

const board = (hero: Hero, rankType = RankType.Chapter) => hero.ask("Rank_GetRankData", { rankType });

test("real accounts stand among fellows who each have a face, and don't ride and wear the same", () => {
  const world = new TestWorld();
  const other = world.enter("tenMinutes");
  const hero = world.enter("oneHour");
  const { rankData = [], myRankData } = board(hero);
  const bots = rankData.filter(({ id }) => id !== hero.player.id && id !== other.player.id);
  expect([rankData.length, bots.length]).toEqual([BOTS_PER_REALM + 2, BOTS_PER_REALM]);
  expect(rankData[(myRankData?.rank ?? 0) - 1].id).toBe(hero.player.id);
  const kinds = (rows: typeof bots, type: AppearanceType) =>
    new Set(rows.map(({ miniPlayer }) => miniPlayer?.useAppearance?.[type]?.useId)).size;
  expect(kinds(bots, AppearanceType.HairColor)).toBe(BOTS_PER_REALM);
  for (const type of [AppearanceType.Career, AppearanceType.Mount, AppearanceType.Artifact])
    expect(kinds(bots.slice(0, 10), type)).toBeGreaterThan(2);
});

test("who outruns the fellows is first for a day, and then has them close by again, on the spirits' board too", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const chapter = opensAt.spirits + 40;
  hero.ask("Test_Cmd", { type: TestType.Chapters, value1: chapter + 1 });
  expect([board(hero).myRankData?.rank, board(hero, RankType.WarriorSpirit).rankData ?? []]).toEqual([1, []]);
  world.skip(DAY_MS);
  const { rankData = [], myRankData } = board(hero);
  expect(myRankData?.rank).toBeGreaterThan(1);
  expect(rankData[0].value).toBeLessThan(chapter + 10);
  expect(board(hero, RankType.WarriorSpirit).rankData?.length).toBeGreaterThan(5);
});

/** The chapters that the fellows have won, for somebody who comes daily for a week. Others look in once. */
function botsAfterAWeek(world: TestWorld, ...guests: string[]) {
  for (let day = 0; day < 7; day++) {
    world.enter("tenMinutes");
    for (const guest of day === 1 ? guests : []) world.enter(guest).leave();
    world.skip(DAY_MS);
  }
  return chaptersOfBots(world);
}

function chaptersOfBots(world: TestWorld) {
  const bots = world.store.state.realms[0].fellows.map(({ id }) => id);
  const { rankData = [] } = board(world.enter("tenMinutes"));
  return rankData.flatMap(({ id, value }) => (bots.includes(id) ? value : []));
}

test("who was born with everything takes no fellow along, and meets equals in the arena all the same", () => {
  const world = new TestWorld();
  expect(botsAfterAWeek(world, "everythingGuest")).toEqual(botsAfterAWeek(new TestWorld()));
  const guest = world.enter("everythingGuest");
  const { challengeInfo = [] } = guest.ask("SingleArena_GetChallengeList", {});
  const own = guest.player.inTransaction(() => Number(power(guest.player)));
  for (const { combat } of challengeInfo) {
    expect(Number(combat) / own).toBeGreaterThan(0.6);
    expect(Number(combat) / own).toBeLessThan(1.4);
  }
  const [{ playerId, combat }] = challengeInfo;
  const { battleInfo } = guest.ask("SingleArena_StartChallenge", { playerId });
  expect(battleInfo?.battleInfos[2].combat).toBe(combat);
});

test("fellows whom such a guest took along in an older world are back where they belong, and keep their friends", () => {
  const world = new TestWorld();
  const ace = world.enter("ace");
  ace.ask("Test_Cmd", { type: TestType.Chapters, value1: 300 });
  expect(botsAfterAWeek(world)[0]).toBeGreaterThan(290);
  // As the older world has stored it.
  const [{ features, fellows: bots }] = world.store.state.realms;
  ace.player.record.account = "everythingAce";
  features["core.rivalry"] = features["core.rivals"];
  delete features["core.rivals"];
  bots[0].features.Friend = { friends: [ace.player.id] };
  world.restart();
  expect(chaptersOfBots(world)).toEqual(botsAfterAWeek(new TestWorld()));
  expect(world.store.state.realms[0].fellows[0].features.Friend).toMatchObject({ friends: [ace.player.id] });
});
