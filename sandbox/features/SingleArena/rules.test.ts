import { expect, test } from "vitest";
import {
  ActivityType,
  AppearanceType,
  DAY_MS,
  grant,
  HOUR_MS,
  increaseCounter,
  MINUTE_MS,
  measure,
  nextMidnight,
  nextMonday,
  RankType,
  SECOND_MS,
} from "#rules";
import { opensAt } from "../../balance";
import { amountOf, goods } from "../../catalogue";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { TestWorld } from "../../servers/testWorld";
import { ownsAppearance } from "../Appearance/ownedAppearances";
import { shareOf } from "../Battle/replays";
import { payFor } from "../Recharge/testing";
import { ArenaMail } from "./contest";
import { applyDuelScore, arenaRanking } from "./season";
import { titles } from "./titles";

const TICKET = goods.arenaTickets.code;

/** Wednesday morning, soon after the arena has opened. */
function atTheStage(account = "oneHour") {
  const world = new TestWorld();
  const hero = world.enter(account);
  hero.inTransaction((player) => fastForwardTo(player, opensAt.arena));
  const offered = () => hero.ask("SingleArena_GetChallengeList", {}).challengeInfo ?? [];
  const start = (playerId = offered()[0].playerId) => hero.ask("SingleArena_StartChallenge", { playerId });
  const end = (result: boolean) => hero.ask("SingleArena_EndChallenge", { result, battleRand: [7] });
  const fight = (result: boolean) => {
    start();
    world.skip(30 * SECOND_MS);
    return end(result);
  };
  const board = () => hero.ask("Rank_GetRankData", { rankType: RankType.SingleArena });
  const mails = () => hero.ask("Mail_GetMail", { page: 1 }).mailList ?? [];
  return { world, hero, offered, start, end, fight, board, mails };
}

test("a newcomer stands among the last, meets five of like score, and climbs by winning", () => {
  const { hero, offered, fight, board } = atTheStage();
  const before = board().myRankData;
  expect(before).toMatchObject({ value: 900 });
  expect(before?.rank).toBeGreaterThan(25);
  const all = offered();
  expect(offered()).not.toEqual(all);
  expect(new Set(all.map(({ playerId }) => playerId)).size).toBe(5);
  expect(all.every(({ score, playerId }) => Math.abs(score - 900) < 150 && playerId !== hero.player.id)).toBe(
    true,
  );
  for (let i = 0; i < 5; i++) fight(true);
  expect(board().myRankData?.rank).toBeLessThan((before?.rank ?? 0) - 3);
  const { players } = hero.ask("SingleArena_QueryBattleRecord", {}).records?.[0] ?? {};
  expect(players?.[1].score).toBe(-(players?.[2].score ?? 0));
});

test("a challenge takes a free try or a ticket, pays once, and is kept for others to watch", () => {
  const { world, hero, start, end, fight } = atTheStage();
  const before = hero.inTransaction((player) => measure(player, "SingleArenaCount"));
  expect(() => end(true)).toThrow("Arena_NotUnderFighting");
  start();
  expect(() => end(true)).toThrow("Arena_ErrorData"); // nobody wins at once
  world.skip(30 * SECOND_MS);
  const { rewards } = end(true);
  expect(rewards).toMatchObject([{ amount: 20 }]);
  expect(hero.heard.at(-1)).toBe("reply");
  expect(hero.ownedAmount("ArenaScore")).toBe(20);
  expect(() => end(true)).toThrow("Arena_NotUnderFighting");
  for (let i = 0; i < 4; i++) fight(false);
  expect(() => start()).toThrow("ItemNotEnough");
  expect(hero.inTransaction((player) => measure(player, "SingleArenaCount")) - before).toBe(5);

  const [{ recordId = "" } = {}] = hero.ask("SingleArena_QueryBattleRecord", {}).records ?? [];
  const friend = world.enter("fresh");
  friend.ask("Battle_GetBattleRecord", { recordId });
  expect(friend.last("Battle_BattleRecordData")?.battleInfo).toMatchObject({
    result: false,
    battleRand: [7],
  });
  world.skip(DAY_MS);
  for (let i = 0; i < 5; i++) fight(false);
  expect(() => start()).toThrow("ItemNotEnough");
});

test("the stronger the rival, the more a win brings", () => {
  const { offered, start, end, world } = atTheStage();
  const gained = (choose: (scores: number[]) => number) => {
    const rivals = offered().map(({ playerId, score = 0 }) => ({ playerId, score }));
    const score = choose(rivals.map((rival) => rival.score));
    start(rivals.find((rival) => rival.score === score)?.playerId);
    world.skip(30 * SECOND_MS);
    return end(true).players?.[1].score ?? 0;
  };
  expect(gained((scores) => Math.max(...scores))).toBeGreaterThan(gained((scores) => Math.min(...scores)));
});

test.each([
  ["first", 1, 40, true],
  ["near the foot", -1, 10, false],
])("whoever is %s at the day's end is paid for that place", (_place, direction, diamonds, hasTitle) => {
  const { world, hero, board, mails } = atTheStage();
  hero.inTransaction((player) => {
    const rivals = arenaRanking(player.realm).filter((standing) => standing.player !== player);
    for (let fight = 0; fight < 60; fight++) {
      const other = rivals[fight % rivals.length].player;
      applyDuelScore(...(direction > 0 ? ([player, other] as const) : ([other, player] as const)));
    }
  });
  const { rank } = board().myRankData ?? {};
  world.skip(DAY_MS);
  const letter = mails().find(({ confId }) => confId === ArenaMail.Day);
  expect([letter?.contentParam, letter?.gameRes?.[0].amount]).toEqual([[`${rank}`], diamonds]);
  expect(ownsAppearance(hero.player, AppearanceType.Title, titles[0].id)).toBe(hasTitle);
});

test("of the duels that one can read of, the latest can be watched again", () => {
  const { hero, fight } = atTheStage();
  hero.inTransaction((player) => grant(player, [amountOf("arenaTickets", 8)], "Test_Panel"));
  for (let i = 0; i < 12; i++) fight(false);
  const { records = [] } = hero.ask("SingleArena_QueryBattleRecord", {});
  const ids = records.flatMap(({ recordId }) => recordId ?? []);
  expect([records.length, ids.length]).toEqual([12, 10]);
  for (const recordId of ids) hero.ask("Battle_GetBattleRecord", { recordId });
});

test("whoever takes another name during a duel has one name in the book, the replay and the chat", () => {
  const { world, hero, start, end } = atTheStage();
  start();
  hero.inTransaction(({ realm }) => {
    for (const { record, isBot } of realm.players) if (isBot) record.name = "新名";
  });
  world.skip(30 * SECOND_MS);
  end(true);
  const [{ players, recordId = "" } = {}] = hero.ask("SingleArena_QueryBattleRecord", {}).records ?? [];
  const shared = hero.inTransaction((player) => shareOf(player, recordId)[2].data);
  hero.ask("Battle_GetBattleRecord", { recordId });
  const { name } = hero.last("Battle_BattleRecordData")!.battleInfo.battleInfos[2];
  expect([players?.[2].name, shared]).toEqual([name, name]);
});

test("a win that is reported late, after a look at the records, still counts", () => {
  const { world, hero, start, end } = atTheStage();
  start();
  world.skip(30 * SECOND_MS);
  expect(hero.ask("SingleArena_QueryBattleRecord", {}).records).toEqual([]);
  expect(end(true).players?.[1].score).toBeGreaterThan(0);
});

test("a duel that was slept through Sunday's midnight moves no scores of the new season", () => {
  const { world, hero, start, end, board } = atTheStage();
  world.skip(nextMonday(hero.player.now()) - hero.player.now() - HOUR_MS);
  start();
  world.skip(2 * HOUR_MS);
  const before = board().myRankData?.value;
  expect(end(true).players?.[1]).toMatchObject({ hasWon: true, score: 0 });
  expect(board().myRankData?.value).toBe(before);
});

test("whoever leaves a fight has lost it and reads so at once, also when the server has stopped meanwhile", () => {
  const { world, hero, start } = atTheStage();
  start();
  const begun = hero.player.nowInSeconds();
  world.restart(MINUTE_MS);
  const again = world.enter("oneHour");
  const records = () =>
    again
      .ask("SingleArena_QueryBattleRecord", {})
      .records?.map(({ players, recordId, sec }) => [players[1].score < 0, recordId, sec - begun]);
  expect(records()).toEqual([[true, undefined, 0]]);
  expect(hero.player.id).toBe(again.player.id);
});

test("who taps two opponents fights the first, and pays once", () => {
  const { hero, offered, start } = atTheStage();
  const [first, second] = offered();
  const { battleInfo } = start(first.playerId);
  expect(start(second.playerId).battleInfo).toEqual(battleInfo);
  expect(hero.last("SingleArena_SyncPlayerInfo")).toBeUndefined(); // no further try is gone
  expect(hero.ask("SingleArena_QueryBattleRecord", {}).records).toEqual([]);
});

test("who taps an opponent while the next list is on its way meets them, but not one of an older list", () => {
  const { offered, start } = atTheStage();
  const [first] = offered();
  offered();
  offered();
  expect(() => start(first.playerId)).toThrow("Arena_CanNotChallenge");
  const [last] = offered();
  offered();
  expect(start(last.playerId).battleInfo).toBeDefined();
});

test("only those who were offered can be challenged, and nobody wins against all odds for long", () => {
  const { world, hero, offered, start, end, fight } = atTheStage();
  const strongest = hero.player.realm.players.find(({ isBot }) => isBot);
  offered();
  expect(() => start(hero.player.id)).toThrow("Arena_CanNotChallenge");
  expect(() => start(strongest?.id)).toThrow("Arena_CanNotChallenge");
  expect(() => world.enter("tenMinutes").ask("SingleArena_GetChallengeList", {})).toThrow("Common_NotOpen");

  hero.inTransaction((player) => grant(player, [amountOf("arenaTickets", 60)], "Test_Panel"));
  const winAll = () => {
    for (let i = 0; i < 60; i++) fight(true);
  };
  expect(winAll).toThrow("Arena_ErrorData");
  end(false); // the truth still counts
});

test("each further ticket is dearer, and a day has five", () => {
  const { world, hero } = atTheStage();
  const buy = (curTimes: number, num: number) => () =>
    hero.ask("SingleArena_BuyTimes", { curTimes, num }).buyTimes;
  const before = hero.ownedAmount("Diamond");
  expect(buy(1, 2)()).toBe(2);
  expect(before - hero.ownedAmount("Diamond")).toBe(60);
  expect(hero.ownedAmount(TICKET)).toBe(2);
  expect(buy(1, 1)).toThrow("ParamError"); // the same purchase again
  expect(buy(3, 4)).toThrow("ParamError");
  world.skip(DAY_MS);
  expect(buy(1, 1)()).toBe(1);
});

test("a card with more challenges says so at once", () => {
  const { hero, fight } = atTheStage();
  for (let i = 0; i < 5; i++) fight(false);
  for (const grade of [12, 1202]) payFor(hero, ActivityType.Privilege, grade);
  expect(hero.last("SingleArena_SyncPlayerInfo")).toMatchObject({ freeTimes: 7, useFreeTimes: 5 });
});

test("the furnace gives ten tickets a day at most", () => {
  const { world, hero } = atTheStage();
  const refine = () => hero.inTransaction((player) => increaseCounter(player, "FurnaceEquipTimes", 100_000));
  refine();
  refine();
  expect(hero.ownedAmount(TICKET)).toBe(10);
  world.skip(DAY_MS);
  refine();
  expect(hero.ownedAmount(TICKET)).toBe(20);
});

test("the day's board and the season pay once each, also to who is away, and end after a season without anybody", () => {
  const { world, hero, fight, start, mails } = atTheStage();
  for (let i = 0; i < 5; i++) fight(true);
  const until = (time: number) => world.skip(time - hero.player.now());
  until(nextMidnight(hero.player.now()) - 30 * SECOND_MS);
  expect(() => start()).toThrow("Arena_IsRewarding");
  const ofArena = () =>
    mails()
      .map(({ confId }) => confId)
      .filter((id) => id === ArenaMail.Day || id === ArenaMail.Season);
  expect(ofArena()).toEqual([ArenaMail.Day]);
  until(nextMonday(hero.player.now()) - HOUR_MS / 4);
  expect(() => start()).toThrow("Arena_IsRewarding");

  world.restart(20 * DAY_MS);
  const back = world.enter("oneHour");
  const { mailList = [] } = back.ask("Mail_GetMail", { page: 1 });
  const count = (template: ArenaMail) => mailList.filter(({ confId }) => confId === template).length;
  expect([count(ArenaMail.Day), count(ArenaMail.Season)]).toEqual([1, 1]);
  const { value = 0 } = back.ask("Rank_GetRankData", { rankType: RankType.SingleArena }).myRankData ?? {};
  expect(Math.abs(value - 900)).toBeLessThan(50);
});

test("fellows challenge the player too, twice a day", () => {
  const { world, hero } = atTheStage();
  hero.leave();
  world.skip(5 * DAY_MS);
  const { records = [] } = world.enter("oneHour").ask("SingleArena_QueryBattleRecord", {});
  expect(records).toHaveLength(2);
  expect(records.every(({ players }) => players[2].playerId === hero.player.id)).toBe(true);
});

test("of the fellows who come in ten days many win, and many lose", () => {
  const { world, hero } = atTheStage();
  for (let day = 0; day < 10; day++) {
    hero.ask("SingleArena_QueryBattleRecord", {});
    world.skip(DAY_MS);
  }
  const { records = [] } = hero.ask("SingleArena_QueryBattleRecord", {});
  const won = records.filter(({ players }) => players[1].hasWon).length;
  expect(Math.min(won, records.length - won)).toBeGreaterThan(4);
});

test("the board of who stays knows the visitors too", () => {
  const { world, board } = atTheStage();
  expect(board().myRankData?.value).toBe(900);
  world.skip(3 * HOUR_MS);
  expect(board().myRankData?.value).not.toBe(900);
});
