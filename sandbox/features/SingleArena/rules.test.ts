/*
 * Tests the arena mainly through the requests that a client sends, in a world whose clock moves on
 * when a test skips time. `enterArena` creates a new world for each call and returns helpers bound
 * to it, so no test depends on what another has done. A usual duel is `start`, a wait and `end`;
 * afterwards the tests look at the reply, the ranking, the mails or the list of duels.
 * `inTransaction` reaches past the requests, for example to grant tickets or to move scores.
 */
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
import { amountOf, goods } from "../../currenciesAndMaterials";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { TestWorld } from "../../servers/testWorld";
import { ownsAppearance } from "../Appearance/ownedAppearances";
import { shareOf } from "../Battle/replays";
import { payFor } from "../Recharge/testing";
import { ArenaMail } from "./arenaRewards";
import { applyDuelScore, arenaRanking } from "./scoresAndSeason";
import { titles } from "./titlesAndRobe";

const TICKET = goods.arenaTickets.code;

/** On a Wednesday morning, soon after unlocking the arena. */
function enterArena(account = "oneHour") {
  const world = new TestWorld();
  const hero = world.enter(account);
  hero.inTransaction((player) => fastForwardTo(player, opensAt.arena));
  const offered = () => hero.request("SingleArena_GetChallengeList", {}).challengeInfo ?? [];
  // Without an id, each call first requests a new list and takes its first opponent, because only
  // offered players can be challenged. Tests about older lists therefore have to pass an id.
  const start = (playerId = offered()[0].playerId) =>
    hero.request("SingleArena_StartChallenge", { playerId });
  const end = (result: boolean) => hero.request("SingleArena_EndChallenge", { result, battleRand: [7] });
  // The wait is needed for wins: one that is reported right after the start is refused.
  const fight = (result: boolean) => {
    start();
    world.skip(30 * SECOND_MS);
    return end(result);
  };
  const board = () => hero.request("Rank_GetRankData", { rankType: RankType.SingleArena });
  const mails = () => hero.request("Mail_GetMail", { page: 1 }).mailList ?? [];
  return { world, hero, offered, start, end, fight, board, mails };
}

test("a new player begins near the end of the ranking, gets five opponents with similar scores, and rises by winning", () => {
  const { hero, offered, fight, board } = enterArena();
  const before = board().myRankData;
  expect(before).toMatchObject({ value: 900 });
  expect(before?.rank).toBeGreaterThan(25);
  const all = offered();
  // Each request uses the next list of rank distances, so two in a row differ.
  expect(offered()).not.toEqual(all);
  expect(new Set(all.map(({ playerId }) => playerId)).size).toBe(5);
  expect(all.every(({ score, playerId }) => Math.abs(score - 900) < 150 && playerId !== hero.player.id)).toBe(
    true,
  );
  for (let i = 0; i < 5; i++) fight(true);
  expect(board().myRankData?.rank).toBeLessThan((before?.rank ?? 0) - 3);
  const { players } = hero.request("SingleArena_QueryBattleRecord", {}).records?.[0] ?? {};
  // What the winner gains, the loser loses. In `players`, 1 is the challenger and 2 the one who
  // was challenged.
  expect(players?.[1].score).toBe(-(players?.[2].score ?? 0));
});

test("an arena challenge takes a free try or a ticket, is rewarded once, and can be watched by others", () => {
  const { world, hero, start, end, fight } = enterArena();
  // The counter doesn't start at 0, because fast-forwarding past the unlocking raises it to a
  // day's free tries. Hence only the difference is compared.
  const before = hero.inTransaction((player) => measure(player, "SingleArenaCount"));
  expect(() => end(true)).toThrow("Arena_NotUnderFighting");
  start();
  // The refused win doesn't end the duel: the same one is accepted after 30 seconds.
  expect(() => end(true)).toThrow("Arena_ErrorData");
  world.skip(30 * SECOND_MS);
  const { rewards } = end(true);
  expect(rewards).toMatchObject([{ amount: 20 }]);
  // What the server pushes along with the result has to arrive before the reply.
  expect(hero.received.at(-1)).toBe("reply");
  expect(hero.ownedAmount("ArenaScore")).toBe(20);
  expect(() => end(true)).toThrow("Arena_NotUnderFighting");
  // With the win above, these four use up the five free tries. The player has no tickets, so a
  // sixth challenge can't be paid for.
  for (let i = 0; i < 4; i++) fight(false);
  expect(() => start()).toThrow("ItemNotEnough");
  expect(hero.inTransaction((player) => measure(player, "SingleArenaCount")) - before).toBe(5);

  // The first record is a defeat, although the first duel was won: the list doesn't begin with the
  // oldest.
  const [{ recordId = "" } = {}] = hero.request("SingleArena_QueryBattleRecord", {}).records ?? [];
  const friend = world.enter("fresh");
  friend.request("Battle_GetBattleRecord", { recordId });
  expect(friend.last("Battle_BattleRecordData")?.battleInfo).toMatchObject({
    result: false,
    battleRand: [7],
  });
  world.skip(DAY_MS);
  for (let i = 0; i < 5; i++) fight(false);
  expect(() => start()).toThrow("ItemNotEnough");
});

test("a replay shows both players as they were, whatever they upgrade later", () => {
  const { world, hero, fight } = enterArena("everything");
  fight(true);
  const [{ recordId = "" } = {}] = hero.request("SingleArena_QueryBattleRecord", {}).records ?? [];
  // Requests the replay anew at each call, so that the comparison below sees what the server would
  // send after the upgrade.
  const collections = () => {
    hero.request("Battle_GetBattleRecord", { recordId });
    return hero.last("Battle_BattleRecordData")?.battleInfo.battleInfos[1].collections ?? {};
  };
  const [{ id, level }] = Object.values(collections());
  hero.inTransaction((player) => {
    const { MainType } = player.row("t_CollectionSkill", id);
    // Grants just the cost listed for the current level, so that the upgrade can be paid for.
    grant(player, player.tables.t_CollectionUpdata[MainType]![level]!.cost, "Test_Panel");
  });
  hero.request("Collection_LevelUp", { id });
  expect(collections()[id]).toEqual({ id, level });
  // Fails if the replay still shares an object with the player's data.
  world.restart();
});

test("opponents who are strengthened to match a ready-made player also have a level to match", () => {
  const hero = new TestWorld().enter("everything");
  const [{ playerId }] = hero.request("SingleArena_GetChallengeList", {}).challengeInfo ?? [];
  const { battleInfo } = hero.request("SingleArena_StartChallenge", { playerId });
  const { 1: own, 2: other } = battleInfo!.battleInfos;
  // Against a player of level 100, an opponent needs at least level 81.
  expect(other.role.level / own.role.level).toBeGreaterThan(0.8);
});

test("a win against a stronger opponent in the arena gives more points", () => {
  const { offered, start, end, world } = enterArena();
  // Each call fights a duel of its own with an opponent from a new list; `choose` picks the score
  // to look for.
  const gained = (choose: (scores: number[]) => number) => {
    const rivals = offered().map(({ playerId, score = 0 }) => ({ playerId, score }));
    const score = choose(rivals.map((rival) => rival.score));
    start(rivals.find((rival) => rival.score === score)?.playerId);
    world.skip(30 * SECOND_MS);
    return end(true).players?.[1].score ?? 0;
  };
  // The duel against the highest score is fought first, since the argument of `expect` is
  // evaluated before that of the matcher.
  expect(gained((scores) => Math.max(...scores))).toBeGreaterThan(gained((scores) => Math.min(...scores)));
});

// The columns are a text for the test's name, the direction in which the scores are moved, the
// expected diamonds, and whether the title is given.
test.each([
  ["first", 1, 40, true],
  ["among the last", -1, 10, false],
])(
  "a player who is %s in the arena's ranking at the end of the day gets the reward for that place",
  (_place, direction, diamonds, hasTitle) => {
    const { world, hero, board, mails } = enterArena();
    hero.inTransaction((player) => {
      const rivals = arenaRanking(player.realm).filter((standing) => standing.player !== player);
      // Moves the scores directly, so these 60 results need neither tries nor waiting and don't
      // pass the check for improbable wins. The remainder starts over with the first rival when
      // there are fewer than 60.
      for (let fight = 0; fight < 60; fight++) {
        const other = rivals[fight % rivals.length].player;
        // The winner comes first, so a negative direction makes the player lose each time.
        applyDuelScore(...(direction > 0 ? ([player, other] as const) : ([other, player] as const)));
      }
    });
    // Has to be read before the day ends, as the mail names the place held at that time.
    const { rank } = board().myRankData ?? {};
    world.skip(DAY_MS);
    const mail = mails().find(({ confId }) => confId === ArenaMail.Day);
    expect([mail?.contentParam, mail?.gameRes?.[0].amount]).toEqual([[`${rank}`], diamonds]);
    expect(ownsAppearance(hero.player, AppearanceType.Title, titles[0].id)).toBe(hasTitle);
  },
);

test("only the latest of the listed arena duels can be watched again", () => {
  const { hero, fight } = enterArena();
  // Five free tries and seven of these eight tickets cover the 12 duels.
  hero.inTransaction((player) => grant(player, [amountOf("arenaTickets", 8)], "Test_Panel"));
  for (let i = 0; i < 12; i++) fight(false);
  const { records = [] } = hero.request("SingleArena_QueryBattleRecord", {});
  // Records without a replay have no `recordId` and are dropped here, which leaves 10 ids for 12
  // records.
  const ids = records.flatMap(({ recordId }) => recordId ?? []);
  expect([records.length, ids.length]).toEqual([12, 10]);
  for (const recordId of ids) hero.request("Battle_GetBattleRecord", { recordId });
});

test("if a player is renamed during an arena duel, list, replay and chat show the same name", () => {
  const { world, hero, start, end } = enterArena();
  start();
  hero.inTransaction(({ realm }) => {
    // The bots' records are changed while the duel is under way, so a name taken at its start and
    // one taken at its end would differ.
    for (const { record, isBot } of realm.players) if (isBot) record.name = "新名";
  });
  world.skip(30 * SECOND_MS);
  end(true);
  const [{ players, recordId = "" } = {}] = hero.request("SingleArena_QueryBattleRecord", {}).records ?? [];
  const shared = hero.inTransaction((player) => shareOf(player, recordId)[2].data);
  hero.request("Battle_GetBattleRecord", { recordId });
  const { name } = hero.last("Battle_BattleRecordData")!.battleInfo.battleInfos[2];
  // Only the agreement matters here, not whether the old or the new name is shown.
  expect([players?.[2].name, shared]).toEqual([name, name]);
});

test("a win in the arena that is reported late still counts, even if the list of duels was opened before", () => {
  const { world, hero, start, end } = enterArena();
  start();
  world.skip(30 * SECOND_MS);
  // Opening the list must not treat the running duel as abandoned; it isn't listed yet.
  expect(hero.request("SingleArena_QueryBattleRecord", {}).records).toEqual([]);
  expect(end(true).players?.[1].score).toBeGreaterThan(0);
});

test("an arena duel that begins in one season and ends in the next doesn't change the new season's scores", () => {
  const { world, hero, start, end, board } = enterArena();
  // Starts the duel an hour before Monday, early enough that challenges are still allowed, and
  // ends it an hour after midnight.
  world.skip(nextMonday(hero.player.now()) - hero.player.now() - HOUR_MS);
  start();
  world.skip(2 * HOUR_MS);
  // Read after the change of season but before the result is reported, so any effect of the late
  // win would show.
  const before = board().myRankData?.value;
  // The win itself is kept in the record; only its points are 0.
  expect(end(true).players?.[1]).toMatchObject({ hasWon: true, score: 0 });
  expect(board().myRankData?.value).toBe(before);
});

test("a player who leaves an arena duel has lost it and is told at the next login, even if the server was restarted meanwhile", () => {
  const { world, hero, start } = enterArena();
  start();
  const begun = hero.player.nowInSeconds();
  world.restart(MINUTE_MS);
  const again = world.enter("oneHour");
  // Gives for each record whether points were lost, the replay's id, and the seconds between the
  // start of the duel and the time on record.
  const records = () =>
    again
      .request("SingleArena_QueryBattleRecord", {})
      .records?.map(({ players, recordId, sec }) => [players[1].score < 0, recordId, sec - begun]);
  // The defeat is dated to the start of the duel, not to the login a minute later, and has no
  // replay.
  expect(records()).toEqual([[true, undefined, 0]]);
  expect(hero.player.id).toBe(again.player.id);
});

test("a player who taps two opponents fights the first one, and pays only once", () => {
  const { hero, offered, start } = enterArena();
  const [first, second] = offered();
  const { battleInfo } = start(first.playerId);
  // The second request gets the battle that is already running, whoever it names.
  expect(start(second.playerId).battleInfo).toEqual(battleInfo);
  expect(hero.last("SingleArena_SyncPlayerInfo")).toBeUndefined(); // The second tap has used up no attempt.
  expect(hero.request("SingleArena_QueryBattleRecord", {}).records).toEqual([]);
});

test("opponents of the last list can be challenged while a new list is loading, but not those of older lists", () => {
  const { offered, start } = enterArena();
  // This list is pushed out by the two that follow, as only the ids of the latest two are kept.
  const [first] = offered();
  offered();
  offered();
  expect(() => start(first.playerId)).toThrow("Arena_CanNotChallenge");
  const [last] = offered();
  offered();
  expect(start(last.playerId).battleInfo).toBeDefined();
});

test("only suggested opponents can be challenged, and too many improbable wins are refused", () => {
  const { world, hero, offered, start, end, fight } = enterArena();
  // The first bot of the realm, far from a new player's rank and therefore not among the
  // suggestions.
  const strongest = hero.player.realm.players.find(({ isBot }) => isBot);
  offered();
  expect(() => start(hero.player.id)).toThrow("Arena_CanNotChallenge");
  expect(() => start(strongest?.id)).toThrow("Arena_CanNotChallenge");
  expect(() => world.enter("tenMinutes").request("SingleArena_GetChallengeList", {})).toThrow(
    "Common_NotOpen",
  );

  // Together with the free tries, 60 tickets are more than enough, so the loop can't stop for want
  // of them.
  hero.inTransaction((player) => grant(player, [amountOf("arenaTickets", 60)], "Test_Panel"));
  const winAll = () => {
    for (let i = 0; i < 60; i++) fight(true);
  };
  // The loop breaks off at the first refused win and leaves that duel running, which is why it can
  // still be ended below.
  expect(winAll).toThrow("Arena_ErrorData");
  end(false); // After the refused wins, a lost duel is still accepted.
});

test("a player who has lost all duels since Monday can win as many more before wins are refused as improbable", () => {
  // Counts the wins up to the first refusal, in a new world each time; 200 tickets are plenty for
  // 20 defeats and 100 wins.
  const winsAccepted = (defeats: number) => {
    const { hero, fight } = enterArena();
    hero.inTransaction((player) => grant(player, [amountOf("arenaTickets", 200)], "Test_Panel"));
    for (let i = 0; i < defeats; i++) fight(false);
    for (let wins = 0; wins < 100; wins++)
      try {
        fight(true);
      } catch {
        return wins;
      }
    return 100;
  };
  // The 20 defeats must make room for more than 20 additional wins.
  expect(winsAccepted(20)).toBeGreaterThan(winsAccepted(0) + 20);
});

test("additional arena tickets cost more each time, and at most five are sold per day", () => {
  const { world, hero } = enterArena();
  // Returns a function, so that `toThrow` can make the call itself. `curTimes` is the number of
  // the first ticket to be bought that day.
  const buy = (curTimes: number, num: number) => () =>
    hero.request("SingleArena_BuyTimes", { curTimes, num }).buyTimes;
  const before = hero.ownedAmount("Diamond");
  expect(buy(1, 2)()).toBe(2);
  // The first two tickets cost 20 + 40 diamonds.
  expect(before - hero.ownedAmount("Diamond")).toBe(60);
  expect(hero.ownedAmount(TICKET)).toBe(2);
  expect(buy(1, 1)).toThrow("ParamError"); // The day's first ticket was already bought.
  // After two tickets only three are left for the day, so four are refused as a whole.
  expect(buy(3, 4)).toThrow("ParamError");
  world.skip(DAY_MS);
  expect(buy(1, 1)()).toBe(1);
});

test("the client is told at once when a privilege card gives more arena challenges", () => {
  const { hero, fight } = enterArena();
  for (let i = 0; i < 5; i++) fight(false);
  for (const grade of [12, 1202]) payFor(hero, ActivityType.Privilege, grade);
  // Five free tries and one more from each of the two cards make seven; the used ones stay used.
  expect(hero.last("SingleArena_SyncPlayerInfo")).toMatchObject({ freeTimes: 7, useFreeTimes: 5 });
});

test("the furnace gives at most ten arena tickets per day", () => {
  const { world, hero } = enterArena();
  // At one ticket for 1500 pieces on average, 100,000 pieces would give about 67, so the daily
  // limit is practically certain to be reached by a single call.
  const refine = () => hero.inTransaction((player) => increaseCounter(player, "FurnaceEquipTimes", 100_000));
  refine();
  refine();
  expect(hero.ownedAmount(TICKET)).toBe(10);
  world.skip(DAY_MS);
  refine();
  expect(hero.ownedAmount(TICKET)).toBe(20);
});

test("the arena's daily and season rewards are paid once, also to offline players, and stop after a season without players", () => {
  const { world, hero, fight, start, mails } = enterArena();
  for (let i = 0; i < 5; i++) fight(true);
  const skipTo = (time: number) => world.skip(time - hero.player.now());
  skipTo(nextMidnight(hero.player.now()) - 30 * SECOND_MS);
  expect(() => start()).toThrow("Arena_IsRewarding");
  const ofArena = () =>
    mails()
      .map(({ confId }) => confId)
      .filter((id) => id === ArenaMail.Day || id === ArenaMail.Season);
  // The day's mail is there before midnight, while the arena is resting.
  expect(ofArena()).toEqual([ArenaMail.Day]);
  skipTo(nextMonday(hero.player.now()) - HOUR_MS / 4);
  expect(() => start()).toThrow("Arena_IsRewarding");

  // The player and the server are both away for 20 days, across more than one Monday.
  world.restart(20 * DAY_MS);
  const back = world.enter("oneHour");
  const { mailList = [] } = back.request("Mail_GetMail", { page: 1 });
  const count = (template: ArenaMail) => mailList.filter(({ confId }) => confId === template).length;
  // Several nights have been settled by now, but there is one mail of each kind.
  expect([count(ArenaMail.Day), count(ArenaMail.Season)]).toEqual([1, 1]);
  const { value = 0 } = back.request("Rank_GetRankData", { rankType: RankType.SingleArena }).myRankData ?? {};
  // The new season has put the score back to about 900; a few challenges by bots may have moved
  // it.
  expect(Math.abs(value - 900)).toBeLessThan(50);
});

test("bots challenge the player in the arena twice a day", () => {
  const { world, hero } = enterArena();
  hero.leave();
  world.skip(5 * DAY_MS);
  // Of the five days away, only the last one's two challenges are added.
  const { records = [] } = world.enter("oneHour").request("SingleArena_QueryBattleRecord", {});
  expect(records).toHaveLength(2);
  expect(records.every(({ players }) => players[2].playerId === hero.player.id)).toBe(true);
});

test("bots both win and lose a fair share of their challenges", () => {
  const { world, hero } = enterArena();
  for (let day = 0; day < 10; day++) {
    // Opening the list each day adds that day's challenges; after a longer gap, all but the last
    // day's would be left out.
    hero.request("SingleArena_QueryBattleRecord", {});
    world.skip(DAY_MS);
  }
  const { records = [] } = hero.request("SingleArena_QueryBattleRecord", {});
  // The bot is the challenger, so this counts the player's defeats. Ten days bring about 20
  // challenges, and each side must win at least five.
  const won = records.filter(({ players }) => players[1].hasWon).length;
  expect(Math.min(won, records.length - won)).toBeGreaterThan(4);
});

test("the arena's ranking also includes bots' challenges while the player stays online", () => {
  const { world, board } = enterArena();
  expect(board().myRankData?.value).toBe(900);
  // It was morning before, so this passes the bots' challenge at 12:00. No request in between
  // could have added it.
  world.skip(3 * HOUR_MS);
  expect(board().myRankData?.value).not.toBe(900);
});
