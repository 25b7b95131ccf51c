/*
 * Plays whole races on a simulated server: the tests skip a TestWorld's clock forward, let heroes
 * send requests, and compare answers, mails and owned amounts. Points are mostly added straight to
 * the counters in a transaction, so that no tickets or materials are needed. Races come either
 * from the calendar, where a new world begins with the first race, or from a Test_Cmd that starts
 * one at once. Many expected numbers follow from the tables in races, so changes to rewards, order
 * or length there must be carried over to here.
 */
import { expect, test } from "vitest";
import {
  ActivityType,
  DAY_MS,
  grant,
  HOUR_MS,
  increaseCounter,
  itemAmount,
  itemsIn,
  RankType,
  SummonType,
  TestType,
} from "#rules";
import { opensAt } from "../../balance";
import { amountOf, goods } from "../../currenciesAndMaterials";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { TestWorld } from "../../servers/testWorld";
import { activityRecords } from "../Activity/runningEvents";
import { SLOTS } from "../Equip/equipmentCatalogue";
import { slotRecordsOf } from "../Equip/gemsAndRerolls";
import { BAITS } from "../FishGame/fishKindsPlacesAndBaits";
import { expectedPoints, fishingContest, RACE_DAYS, races } from "./races";

const activityType = ActivityType.SummonRank;
/**
 * The first race of the list runs on day one. It has to be the race of the activity type above.
 */
const [summons] = races;

type Hero = ReturnType<TestWorld["enter"]>;
/**
 * Raises the counter without drawing anything. The summon type must be the race's p1, because the
 * pet race counts the same record type with another one.
 */
const summon = (hero: Hero, times: number) =>
  hero.inTransaction((player) => increaseCounter(player, "SummonCount", times, SummonType.Skill));
const placeOf = (hero: Hero) =>
  hero.request("Rank_GetRankData", { rankType: RankType.SummonRank }).myRankData?.rank;
const mailsOf = (hero: Hero) => hero.request("Mail_GetMail", { page: 1 }).mailList ?? [];
/** The player has just unlocked races, on the first day of the first race. */
function enterRace() {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  hero.request("Test_Cmd", { type: TestType.Chapters, value1: opensAt.races + 6 });
  return { world, hero };
}

test("each day has exactly one race, and all take turns; after two months only those that players can't complete", () => {
  const world = new TestWorld();
  // Notes the races of consecutive days and leaves the clock on the day after the last one. Other
  // activities, such as the fishing contest, are filtered out.
  const racesOfDays = (length: number) =>
    Array.from({ length }, () => {
      const hero = world.enter("everything");
      const types = [...activityRecords(hero.player).keys()];
      hero.leave();
      world.skip(DAY_MS);
      return races.filter(({ type }) => types.some((one) => one === type)).map(({ type }) => type);
    });
  // Nine races of two days make 18 entries. The nineteenth day must show the first race again.
  const turn = races.flatMap(({ type }) => [[type], [type]]);
  expect(racesOfDays(turn.length + 1)).toEqual([...turn, turn[0]]);
  // After 19 days the clock stands on day 20, and 36 more days lead to day 56. The endless races
  // begin on day 55, after three full cycles, so the first day seen here is already the second of
  // its race. That is why the expected list starts at the second entry and ends, eleven days long,
  // with the first two.
  world.skip(2 * turn.length * DAY_MS);
  const endless = ["SummonRank", "SummonRank2", "WarriorSpiritRank", "SceneBossRank", "GuildCostRank"];
  const lateTurn = endless.flatMap((type) => [[type], [type]]);
  expect(racesOfDays(lateTurn.length + 1)).toEqual([...lateTurn.slice(1), ...lateTurn.slice(0, 2)]);
});

test("a player who has unlocked races can take each race's free pack", () => {
  const hero = new TestWorld().enter("oneHour");
  hero.request("Test_Cmd", { type: TestType.Chapters, value1: opensAt.races + 1 });
  for (const { type, packed } of races) {
    // The chapter race and the guild race have no material and therefore no packs.
    if (!packed) continue;
    const activityType = ActivityType[type];
    hero.request("Test_Cmd", { type: TestType.Activity, value1: activityType, value2: 2 });
    // Gift 1 costs nothing and opens together with the races, even if the material in the paid
    // packs is found only from a later chapter on.
    expect(() => hero.request("Activity_BuyGift", { activityType, id: 1 }), type).not.toThrow();
  }
});

test("a player who spends the normal income is in the middle of a race's ranking, one with savings is among the first three", () => {
  const { world, hero } = enterRace();
  expect(placeOf(hero)).toBeUndefined();
  // What a typical player earns in two days from this chapter on. Added once, it must lead to a
  // place from 7 to 19; added twice, to one of the first three.
  const due = Math.round(expectedPoints(summons, opensAt.races + 6));
  world.skip(DAY_MS + 13 * HOUR_MS);
  summon(hero, due);
  expect(placeOf(hero)).toBeGreaterThan(6);
  expect(placeOf(hero)).toBeLessThan(20);
  summon(hero, due);
  expect(placeOf(hero)).toBeLessThan(4);
});

test("the gem race counts only gem levels that the player has never had before, not gems taken out and put back", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  hero.inTransaction((player) => fastForwardTo(player, 150));
  const pos = 1;
  const gemOf = (type: number) => slotRecordsOf(hero.player)[type].gems?.[pos].code ?? 0;
  // Without an item id the request empties the hole; with one, as below, it puts that gem in.
  const takeOut = (type: number) => hero.request("Equip_DressGem", { type, pos });
  const putBack = (type: number, code: number) => {
    const itemId = itemsIn(hero.player, "EquipGem").find((stack) => stack.code === code)?.id;
    hero.request("Equip_DressGem", { type, pos, itemId });
  };
  const points = () =>
    hero.request("Rank_GetRankData", { rankType: RankType.GemLvRank }).myRankData?.value ?? 0;
  const [first, second] = SLOTS.map((type) => ({ type, code: gemOf(type) }));
  // This gem is missing when the race begins. Putting it back raises the current total of levels,
  // but not above what the player once had, so it earns nothing.
  takeOut(first.type);
  hero.request("Test_Cmd", { type: TestType.Activity, value1: ActivityType.GemLvRank, value2: 2 });
  putBack(first.type, first.code);
  expect(points()).toBe(0);
  // The second gem leaves its hole while the race runs, and three more of its kind are granted.
  // One goes back in and the others are there for the upgrade. Only the new level counts, which
  // makes 1 point.
  takeOut(second.type);
  hero.inTransaction((player) => grant(player, [itemAmount(second.code, 3)], "Test_Panel"));
  putBack(second.type, second.code);
  hero.request("Equip_GemUpLevel", { type: second.type, pos });
  expect(points()).toBe(1);
});

test("the reward for a round of a race's tasks includes its unclaimed tasks and starts the next round, three times", () => {
  const { hero } = enterRace();
  const claimRound = () => hero.request("Activity_ServerRank_GetRoundReward", { activityType });
  const sentRank = () =>
    hero.all("Activity_UpdateData").findLast(({ type }) => type === activityType)?.serverRank;
  expect(claimRound).toThrow("ServerRank_TaskNotFinish");
  // Enough for the summoning tasks of all three rounds, as is 100 for the daily tasks, which need
  // 4, 8 and 12. Progress carries over, so later rounds are finished as soon as they start.
  summon(hero, 5000);
  hero.inTransaction((player) => increaseCounter(player, "DailyTask", 100));
  // Task 0 stands for all finished tasks of the round. Three summoning tasks and the daily one pay
  // 2 laurels each, so 8 in all, and a second request finds nothing to pay.
  hero.request("Activity_ServerRank_GetTaskReward", { taskId: 0, activityType });
  expect(hero.ownedAmount(goods.laurels.code)).toBe(8);
  expect(() => hero.request("Activity_ServerRank_GetTaskReward", { taskId: 0, activityType })).toThrow();
  claimRound();
  expect(sentRank()).toMatchObject({ round: 2, roundReward: false });
  // The four tasks of round two are still unclaimed here, so this claim pays their 8 laurels too.
  claimRound();
  expect(hero.ownedAmount(goods.laurels.code)).toBe(16);
  // No fourth round follows: the number stays at 3, and the flag tells that the last reward is
  // taken.
  claimRound();
  expect(sentRank()).toMatchObject({ round: 3, roundReward: true });
  expect(claimRound).toThrow("ServerRank_RoundRewardHadGot");
  const other = { activityType: ActivityType.GemLvRank };
  expect(() => hero.request("Activity_ServerRank_GetRoundReward", other)).toThrow("ServerRank_ErrorData");
});

test("players who have nothing left to feed or upgrade, or can't fight the bosses yet, can still finish a race's tasks", () => {
  const world = new TestWorld();
  const [veteran, beginner] = (["everything", "oneHour"] as const).map((account) => world.enter(account));
  beginner.request("Test_Cmd", { type: TestType.Chapters, value1: opensAt.races + 6 });
  // The veteran gets the races that have both a last level and tasks. The chapter race has a last
  // level but no tasks.
  for (const [type, hero] of [
    ["CostItemRank", veteran],
    ["GemLvRank", veteran],
    ["CostItemRank2", veteran],
    ["SceneBossRank", beginner],
  ] as const) {
    const activityType = ActivityType[type];
    hero.request("Test_Cmd", { type: TestType.Activity, value1: activityType, value2: 2 });
    const claimRound = () => hero.request("Activity_ServerRank_GetRoundReward", { activityType });
    expect(claimRound, type).toThrow("ServerRank_TaskNotFinish");
    // Only the daily counter moves. If that is enough, the race's own tasks already counted as
    // finished for these players, while the error before shows that the round isn't simply free.
    hero.inTransaction((player) => increaseCounter(player, "DailyTask", 100));
    expect(claimRound, type).not.toThrow();
  }
});

test("a race during an absence pays no tasks, not even to players who have nothing left to feed", () => {
  const world = new TestWorld();
  const hero = world.enter("everything");
  hero.leave();
  // Four days cover the first two races, so the second one, which counts feed, is over when the
  // player returns.
  for (let day = 0; day < 2 * RACE_DAYS; day++) {
    world.skip(DAY_MS);
    // As while others are playing. Otherwise no race begins before the player comes back.
    world.world.update(hero.player, true);
  }
  const titles = mailsOf(world.enter("everything")).map(({ title }) => title);
  expect(titles).not.toContain(`${races[1].name}结算`);
});

test("if a race ends while player and server are offline, ranking reward and unclaimed tasks are mailed once", () => {
  const { world, hero } = enterRace();
  world.skip(HOUR_MS);
  summon(hero, 5000);
  expect(placeOf(hero)).toBe(1);
  world.restart(9 * DAY_MS);
  const again = world.enter("oneHour");
  const mails = mailsOf(again).filter(({ contentParam }) => contentParam?.[0] === summons.name);
  // The mail with only the race's name brings the unclaimed tasks, the one with a place brings the
  // ranking reward.
  expect(mails.map(({ contentParam }) => contentParam)).toEqual([[summons.name], [summons.name, "1"]]);
  again.request("Mail_OneKeyExtract", { page: 1 });
  // 300 laurels for the first place, and 2 for each of three tasks.
  expect(again.ownedAmount(goods.laurels.code)).toBe(306);
  // The race's next turn starts on day 19, so its final ranking is still shown.
  expect(placeOf(again)).toBe(1);
});

test("in the guild race all members are paid by their guild's rank, and the leader gets more", () => {
  const world = new TestWorld();
  const heroes = ["oneHour1", "oneHour2"].map((name) => {
    const hero = world.enter(name);
    hero.request("Test_Cmd", { type: TestType.Chapters, value1: opensAt.races + 6 });
    return hero;
  });
  const [head, member] = heroes;
  head.inTransaction((player) => grant(player, [amountOf("diamonds", 5000)], "Test_Panel"));
  head.request("Guild_CreateGuild", { name: "望月楼", icon: 2, joinInfo: { type: 0, lvId: 1 } });
  member.request("Guild_JoinGuildReq", { id: head.last("Guild_SyncGuildInfo")?.guild.id ?? 0 });
  for (const hero of heroes)
    hero.request("Test_Cmd", { type: TestType.Activity, value1: ActivityType.GuildCostRank, value2: 2 });
  world.skip(HOUR_MS);
  // Only the member spends merit. The head must see at least the same value, because points are
  // added up for the whole guild.
  member.inTransaction((player) => increaseCounter(player, "ItemCost", 100_000, goods.merit.code));
  const rankType = RankType.GuildCostRank;
  const { rankData = [], myRankData } = head.request("Rank_GetRankData", { rankType });
  expect(rankData[0].name).toBe("望月楼");
  expect(myRankData?.value).toBeGreaterThanOrEqual(100_000);
  expect(rankData.length).toBeGreaterThan(3);
  for (const hero of heroes) hero.leave();
  world.skip(2 * DAY_MS);
  const paid = ["oneHour1", "oneHour2"].map((name) => {
    const mail = mailsOf(world.enter(name)).find(({ contentParam }) => contentParam?.[0] === "宗门榜");
    return mail?.gameRes?.[0].amount;
  });
  // First place pays 300 laurels to each member, and the leader gets half as much on top: 300 +
  // 150.
  expect(paid).toEqual([450, 300]);
});

test("at weekends the fishing contest gives golden baits, which are removed afterwards; before it, baits are sold", () => {
  const world = new TestWorld();
  const eventsToday = () => {
    const hero = world.enter("everything");
    const types = [...activityRecords(hero.player).keys()];
    const found = (["FishGameRank", "FishGameGift"] as const).filter((type) => types.includes(type));
    const baits = hero.ownedAmount(BAITS.golden);
    hero.leave();
    return { found, baits };
  };
  // The world starts on a Wednesday, so three days later it is Saturday, and after two more days
  // the baits are sold again.
  expect(eventsToday()).toEqual({ found: ["FishGameGift"], baits: 0 });
  world.skip(3 * DAY_MS);
  expect(eventsToday()).toEqual({ found: ["FishGameRank"], baits: 5 });
  const hero = world.enter("everything");
  // Uses a golden bait on the first day. The next day must show 5 again, because baits are
  // refilled to that number and not added to the rest.
  hero.request("FishGame_StartFish", { id: 1, code: BAITS.golden });
  hero.leave();
  world.skip(DAY_MS);
  expect(eventsToday().baits).toBe(5);
  world.skip(DAY_MS);
  expect(eventsToday()).toEqual({ found: ["FishGameGift"], baits: 0 });
});

test("twelve bots take part in the fishing contest, only by day, and a player with just the free baits ranks well", () => {
  const world = new TestWorld();
  const rankType = RankType.FishGameRank;
  world.skip(2 * DAY_MS + 21 * HOUR_MS);
  const hero = world.enter("everything");
  const points = () =>
    (hero.request("Rank_GetRankData", { rankType }).rankData ?? []).map(({ value = 0 }) => Number(value));
  expect(points()).toEqual([]);
  world.skip(15 * HOUR_MS);
  const atNight = points();
  expect(atNight).toHaveLength(12);
  // These nine hours belong to the night, so no bot may gain a point.
  world.skip(9 * HOUR_MS);
  expect(points()).toEqual(atNight);
  world.skip(16 * HOUR_MS);
  expect(Math.max(...points())).toBeLessThanOrEqual(200);
  expect(Math.min(...points())).toBeGreaterThanOrEqual(40);
  // The number of points that the contest's own estimate expects from the free baits. Among twelve
  // bots with 40 to 200 points it must give a place from 3 to 10.
  hero.inTransaction((player) => increaseCounter(player, "FishGameScore", 120));
  const ranking = () => {
    const { rankData = [], myRankData } = hero.request("Rank_GetRankData", { rankType });
    return { place: myRankData?.rank, all: rankData.map(({ id, value }) => [id, value]) };
  };
  const final = ranking();
  expect(final.place).toBeGreaterThan(2);
  expect(final.place).toBeLessThan(11);
  // Until the next contest, the fishing screen leads to the final ranking.
  for (let day = 0; day < 5; day++) {
    world.skip(DAY_MS);
    expect(ranking()).toEqual(final);
  }
  // The sixth day after the contest is Saturday again, and the new contest starts without the old
  // points.
  world.skip(DAY_MS);
  expect(ranking().place).toBeUndefined();
});

test("a tester can settle the fishing contest's ranking while it runs, once", () => {
  const hero = new TestWorld().enter("everything");
  const command = (type: TestType, value1: number, value2 = 0) =>
    hero.request("Test_Cmd", { type, value1, value2 }).msg;
  const settle = () => command(TestType.FishGame, 1);
  expect(settle()).toBe("鱼王争霸没有进行");
  // Starts the contest whatever the weekday, so that there is something to settle.
  command(TestType.Activity, ActivityType.FishGameRank, 2);
  hero.inTransaction((player) => increaseCounter(player, "FishGameScore", 120));
  // Settling again is no error and gives the same empty message. That it pays nothing more shows
  // only in the single mail below.
  for (const _time of [1, 2]) expect(settle()).toBe("");
  const mails = mailsOf(hero).filter(({ contentParam }) => contentParam?.[0] === fishingContest.name);
  expect(mails.map(({ contentParam }) => contentParam)).toEqual([[fishingContest.name, "1"]]);
});
