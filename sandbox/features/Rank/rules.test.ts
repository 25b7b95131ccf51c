/*
 * Tests how bots fill the rankings, how they catch up with a player who leads, and what ready-made
 * players change about that. Heroes enter a TestWorld and send requests, while world.skip moves
 * the time. To compare two worlds, botsAfterAWeek plays seven days in each and returns the
 * chapters of the bots.
 */
import { expect, test } from "vitest";
import { AppearanceType, DAY_MS, power, RankType, TestType } from "#rules";
import { BOTS_PER_REALM, opensAt } from "../../balance";
import { TestWorld } from "../../servers/testWorld";

type Hero = ReturnType<TestWorld["enter"]>;

const board = (hero: Hero, rankType = RankType.Chapter) => hero.request("Rank_GetRankData", { rankType });

test("the ranking contains real players and bots, and the bots differ in picture, mount and clothes", () => {
  const world = new TestWorld();
  const other = world.enter("tenMinutes");
  const hero = world.enter("oneHour");
  const { rankData = [], myRankData } = board(hero);
  const bots = rankData.filter(({ id }) => id !== hero.player.id && id !== other.player.id);
  expect([rankData.length, bots.length]).toEqual([BOTS_PER_REALM + 2, BOTS_PER_REALM]);
  // Ranks start at 1 and rows at 0. Without a rank the index would be -1, and reading the id would
  // throw, which fails the test as well.
  expect(rankData[(myRankData?.rank ?? 0) - 1].id).toBe(hero.player.id);
  // Counts different ids; bots that lack this appearance count together as one more kind.
  const kinds = (rows: typeof bots, type: AppearanceType) =>
    new Set(rows.map(({ miniPlayer }) => miniPlayer?.useAppearance?.[type]?.useId)).size;
  // No two bots may share a hair colour. Of the other appearances, the ten best bots must show at
  // least three kinds each.
  expect(kinds(bots, AppearanceType.HairColor)).toBe(BOTS_PER_REALM);
  for (const type of [AppearanceType.Career, AppearanceType.Mount, AppearanceType.Artifact])
    expect(kinds(bots.slice(0, 10), type)).toBeGreaterThan(2);
});

test("a player who overtakes all bots is first for a day; then the bots have caught up, in the ranking of spirits, too", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const chapter = opensAt.spirits + 40;
  hero.request("Test_Cmd", { type: TestType.Chapters, value1: chapter + 1 });
  // The ranking of spirits has to be empty at first, or its rows after the day would prove
  // nothing.
  expect([board(hero).myRankData?.rank, board(hero, RankType.WarriorSpirit).rankData ?? []]).toEqual([1, []]);
  world.skip(DAY_MS);
  const { rankData = [], myRankData } = board(hero);
  expect(myRankData?.rank).toBeGreaterThan(1);
  // Catching up has a limit: even the best score must stay less than ten chapters above the hero's
  // starting point.
  expect(rankData[0].value).toBeLessThan(chapter + 10);
  expect(board(hero, RankType.WarriorSpirit).rankData?.length).toBeGreaterThan(5);
});

/** Chapters that each bot has won. Each of the `guests` logs in only once. */
function botsAfterAWeek(world: TestWorld, ...guests: string[]) {
  // The same account visits on each day in every world, so guests are the only difference between
  // two worlds compared with this.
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
  // Drops everyone who isn't a bot and keeps the order of the ranking, so the first value is that
  // of the best bot.
  return rankData.flatMap(({ id, value }) => (bots.includes(id) ? value : []));
}

test("a ready-made player doesn't make the bots advance, but still finds opponents of equal strength in the arena", () => {
  const world = new TestWorld();
  // This can only hold if bots develop alike in two fresh worlds, without chance that differs
  // between them.
  expect(botsAfterAWeek(world, "everythingGuest")).toEqual(botsAfterAWeek(new TestWorld()));
  const guest = world.enter("everythingGuest");
  const { challengeInfo = [] } = guest.request("SingleArena_GetChallengeList", {});
  const own = guest.player.inTransaction(() => Number(power(guest.player)));
  for (const { combat } of challengeInfo) {
    expect(Number(combat) / own).toBeGreaterThan(0.6);
    expect(Number(combat) / own).toBeLessThan(1.4);
  }
  // One opponent must show the same combat in the list of challenges, in the ranking and in the
  // battle.
  const [{ playerId, combat }] = challengeInfo;
  const { rankData = [] } = board(guest, RankType.SingleArena);
  expect(rankData.find(({ id }) => id === playerId)?.miniPlayer?.combat).toBe(combat);
  const { battleInfo } = guest.request("SingleArena_StartChallenge", { playerId });
  expect(battleInfo?.battleInfos[2].combat).toBe(combat);
});

test("bots that have advanced because of a ready-made player in an older version are reset, and keep their friends", () => {
  const world = new TestWorld();
  const ace = world.enter("ace");
  ace.request("Test_Cmd", { type: TestType.Chapters, value1: 300 });
  // Makes sure that the bots did follow the ace; otherwise the reset below would have nothing to
  // undo.
  expect(botsAfterAWeek(world)[0]).toBeGreaterThan(290);
  // As the older version stored it.
  const [{ features, fellows: bots }] = world.store.state.realms;
  ace.player.record.account = "everythingAce";
  features["core.rivalry"] = features["core.rivals"];
  delete features["core.rivals"];
  bots[0].features.Friend = { friends: [ace.player.id] };
  // The edits to the stored state must come before the restart, whose effect the last two checks
  // examine.
  world.restart();
  expect(chaptersOfBots(world)).toEqual(botsAfterAWeek(new TestWorld()));
  expect(world.store.state.realms[0].fellows[0].features.Friend).toMatchObject({ friends: [ace.player.id] });
});
