/*
 * Tests what happens to results that reach the server late, after a lost connection, a reload or a
 * change of day or season. Most tests start a fight or game, then call `reportAfter`, which
 * disconnects, lets time pass and sends the report from a new client before it logs in. They then
 * check the reply and the reasons that the player is shown after login. Two tests do without it:
 * one resumes the old connection, and the other never loses it.
 */
import { afterEach, expect, test } from "vitest";
import {
  ActivityType,
  DAY_MS,
  ErrorCode,
  HOUR_MS,
  itemAmount,
  MINUTE_MS,
  nextMonday,
  ownedAmount,
  SECOND_MS,
  startOfDay,
  TestType,
} from "#rules";
import { CopyType } from "../../../src/GamePackage/Configs/GameDefType/CopyType";
import { CHAPTERS, opensAt } from "../../balance";
import { goods } from "../../currenciesAndMaterials";
import { startSandbox } from "../../servers";
import { ManualClock } from "../../servers/ManualClock";
import { GameClient } from "../../servers/testClient";
import { PLANTS } from "../Manor/gardenBalance";
import { SEGMENT_METRES } from "../RunChampionship/track";
import { valleys } from "../SceneBoss/valleys";

/**
 * Shared by all tests and not reset between them, so a test can't assume a date. Those that depend
 * on midnight or on a season's end compute it from `clock.now()`.
 */
const clock = new ManualClock();
let sandbox: Awaited<ReturnType<typeof startSandbox>>;
afterEach(() => sandbox.close());

/**
 * Starts a new sandbox for the test and logs in one client per account. The players are returned
 * in the order of `accounts`.
 */
async function enter(chapter: number, accounts = ["oneHour1"]) {
  sandbox = await startSandbox({ clock, commands: true });
  const players = await Promise.all(accounts.map((account) => new GameClient(sandbox).enter(account)));
  for (const player of players)
    await player.request("Test_Cmd", { type: TestType.Chapters, value1: chapter + 1 });
  return players;
}

/** As after a reload: the report is resent before the login. `reasons`: why the result doesn't count. */
async function reportAfter(away: number, hero: GameClient, name: string, body: object) {
  // Must be read from the old client: the report gets the number `reportStart + 1`, as the first
  // one of the session that was lost.
  const { reportStart } = hero.last("SwitchConfirm");
  await hero.request("Heartbeat");
  await hero.close();
  clock.advance(away);
  // As the servers do while anybody is online.
  for (const player of sandbox.game.allPlayers()) sandbox.game.world.update(player);
  const back = new GameClient(sandbox);
  const account = await back.authenticate("oneHour1");
  const report = await back.request(name, body, reportStart + 1);
  // Only now does the player log in. The report has already been answered, so the pushes that
  // follow can say why it didn't count.
  await back.push("DoLogin", { playerId: account!.body.userDataSeq[0].playerId });
  const reasons = back.pushes
    .filter((push) => push.name === "Battle_DuelEnded")
    .map(({ body }) => body.reason);
  return { back, report, reasons };
}

// An empty list of reasons means that the result counted and nothing had to be explained.
test.each([
  ["1 minute", MINUTE_MS, { won: true }, []],
  ["1 hour", HOUR_MS, { won: true }, []],
  ["2 days, when the mount has left", 2 * DAY_MS, { won: false, isLate: true }, ["parking_late"]],
])(
  "a robbery that was won when the connection was lost counts if it is reported after %s, or the player reads why not",
  async (_case, away, outcome, reasons) => {
    const [hero] = await enter(opensAt.parking);
    const { intUid: id } = hero.last("SwitchConfirm");
    const yard = await hero.request("Parking_Info", { playerId: id });
    const { pos, playerId } = yard!.body.parkingInfo.parking[1];
    const data = { parkingPlayerId: id, opplayerId: playerId, pos };
    const begun = await hero.request("Parking_StartChallenge", { data });
    clock.advance(20 * SECOND_MS);
    // Claims exactly the hit points that the opponent had when the fight began.
    const claim = { ...data, result: true, battleRand: [], reduceHp: begun!.body.toHp };
    const late = await reportAfter(away, hero, "Parking_EndChallenge", { data: claim });
    expect(late).toMatchObject({ report: { body: outcome }, reasons });
  },
);

const [{ seed, time }] = PLANTS;

// The same delay can matter or not, depending on the thief: against a bot the win still counts
// after 60 minutes, against a player it no longer does after 4.
test.each([
  ["bot", 1, []],
  ["bot", 60, []],
  ["player", 1, []],
  ["player", 4, ["manor_late"]],
])(
  "a %s who steals is driven away, or the owner reads why not, if the win is reported after %i min",
  async (kind, away, reasons) => {
    const [owner, thief] = await enter(opensAt.manor, ["oneHour1", "oneHour2"]);
    const { intUid: playerId } = owner.last("SwitchConfirm");
    await owner.request("DrugManor_PlantSeed", { id: 1, seedId: seed });
    clock.advance(time * MINUTE_MS);
    // In the bot cases the second client does nothing. The bed then has another thief, which the
    // check of `playerInfo` below confirms.
    if (kind === "player") await thief.request("DrugManor_StealDrug", { playerId, id: 1 });
    clock.advance(30 * SECOND_MS);
    const bed = async (client: GameClient) =>
      (await client.request("DrugManor_QueryDrugManor"))!.body.info.land.find(
        ({ id }: { id: number }) => id === 1,
      );
    const { playerInfo } = await bed(owner);
    expect(playerInfo.playerId === thief.last("SwitchConfirm").intUid).toBe(kind === "player");
    await owner.request("DrugManor_StartChallenge", { playerId: playerInfo.playerId, id: 1 });
    clock.advance(20 * SECOND_MS);
    const late = await reportAfter(away * MINUTE_MS, owner, "DrugManor_EndChallenge", { result: true });
    const isDrivenAway = (await bed(late.back)).playerInfo.banish === true;
    // Exactly one of the two must happen: the thief is driven away, or the owner reads a reason.
    expect({ reasons: late.reasons, isDrivenAway }).toEqual({ reasons, isDrivenAway: reasons.length === 0 });
  },
);

test("a player who won a duel at a boss and comes back after twelve minutes reads why the win doesn't count", async () => {
  const [hero] = await enter(opensAt.sceneBoss);
  const [{ id: sceneId, bosses }] = valleys;
  await hero.request("SceneBoss_EnterScene", { sceneId, pos: { x: 700, y: -1200 } });
  await hero.request("SceneBoss_StartFight", { bossIndex: bosses[1].index });
  // Gives the boss fight time to produce a ranking, from which the test picks the player to rob.
  clock.advance(3 * SECOND_MS);
  await hero.settle();
  const { ranks } = hero.last("SceneBoss_SyncFightingBossInfo");
  const { battleInfo } = (await hero.request("SceneBoss_Rob", { playerId: ranks[0].id }))!.body;
  expect(battleInfo).toBeDefined();
  const { reasons } = await reportAfter(12 * MINUTE_MS, hero, "SceneBoss_EndRob", { result: true });
  expect(reasons).toEqual(["SceneBoss_robLate"]);
});

test("a player whose last damage to the Dreamland boss is reported on the next day reads that it doesn't count", async () => {
  const [hero] = await enter(opensAt.guildBoss);
  const { infos } = (await hero.request("Guild_GetRecommendGuild"))!.body;
  await hero.request("Guild_JoinGuildReq", { id: infos[0].id });
  const midnight = startOfDay(clock.now()) + DAY_MS;
  // Moves to noon of the next day, whatever the time is now: `midnight` is the coming one, and
  // twelve hours are added to it.
  clock.advance(midnight + 12 * HOUR_MS - clock.now());
  expect((await hero.request("Guild_BossLimitApply"))!.error).toBeUndefined();
  clock.advance(35 * MINUTE_MS);
  const report = { score: 1000, hpPercent: 1 };
  const { reasons } = await reportAfter(DAY_MS, hero, "Guild_BossLimitSync", report);
  expect(reasons).toEqual(["dream_late"]);
});

const dungeonWin = { id: CopyType.Copy1, level: 1, damage: "1", num: 0, battleTime: 30 * SECOND_MS };

/** Of today's tickets for that dungeon. */
function usedTickets(hero: GameClient) {
  const player = sandbox.game.world.player(hero.last("SwitchConfirm").intUid)!;
  const left = player.inTransaction(() => ownedAmount(player, itemAmount(goods.bossCopyTickets.code)));
  // The table has the number of tickets per day, so the difference is what was used. This holds as
  // long as the player has no additional tickets.
  return player.row("t_CopyConst", CopyType.Copy1).ticket - Number(left);
}

test("a dungeon that was won yesterday uses one of yesterday's tickets, although another player is online", async () => {
  const [hero] = await enter(opensAt.parking, ["oneHour1", "oneHour2"]);
  const { back, report } = await reportAfter(DAY_MS, hero, "Copy_GetReward", dungeonWin);
  expect(report!.body.rewardList).toBeDefined();
  // The reward was paid, yet today's tickets are untouched, so the win was charged to the day
  // before.
  expect(usedTickets(back)).toBe(0);
});

// Two ways to lose the connection: the client closes it, or the server is frozen while the client
// still seems connected.
test.each([
  ["closed", (hero: GameClient) => hero.close()],
  ["silent", () => sandbox.game.freeze()],
])(
  "all dungeons that were won just before midnight use that day's tickets, although the connection was %s until the next day, and other requests come first",
  async (_case, lose) => {
    const [hero] = await enter(opensAt.parking);
    const { reportStart, srvHandle, secret } = hero.last("SwitchConfirm");
    // Goes to 23:59. The two minutes that follow lead to 00:01 of the next day.
    clock.advance(startOfDay(clock.now()) + DAY_MS - MINUTE_MS - clock.now());
    await lose(hero);
    clock.advance(2 * MINUTE_MS);
    const back = new GameClient(sandbox);
    // Resumes the old session instead of logging in. `recvId` is the number of messages that the
    // old client has received, pushes and replies together.
    await back.push("ConnectHost", { srvHandle, secret, recvId: hero.pushes.length + hero.replies.size });
    for (const reportNumber of [reportStart + 1, reportStart + 2]) {
      // An ordinary request before each report must not start the new day for the player, or the
      // second win would use one of the new day's tickets.
      await back.request("Mail_GetMail", { page: 1 });
      clock.advance(3 * SECOND_MS);
      const report = await back.request("Copy_GetReward", dungeonWin, reportNumber);
      expect(report!.body.rewardList).toBeDefined();
    }
    // Still the old day's count, with one ticket for each report. Only after ten more seconds and
    // another request does the new day begin for this player, with none used.
    expect(usedTickets(back)).toBe(2);
    clock.advance(10 * SECOND_MS);
    await back.request("Heartbeat");
    expect(usedTickets(back)).toBe(0);
  },
);

test.each([
  [1, []],
  [2, ["smallGame_late"]],
])(
  "a level of an event's game that is reported %i days after the event's last day is paid, although another player is online, or the player reads why not",
  async (days, reasons) => {
    // `enter` adds one to the chapter, so this is the highest value that stays within `CHAPTERS`.
    const [hero] = await enter(CHAPTERS - 1, ["oneHour1", "oneHour2"]);
    const activityType = ActivityType.SmallGame2;
    await hero.request("Test_Cmd", { type: TestType.Activity, value1: activityType, value2: 2 });
    clock.advance(6 * DAY_MS);
    const report = { activityType, level: 1 };
    const late = await reportAfter(days * DAY_MS, hero, "Activity_SmallGame_Pass", report);
    // The request itself succeeds in both cases. Only the reasons tell whether the level was paid.
    expect(late).toMatchObject({ report: { error: undefined }, reasons });
    const { addData } = late.back.last("Activity_ActivityInfo");
    expect(addData.map(({ type }: { type: number }) => type)).not.toContain(activityType);
  },
);

test.each([
  ["the same evening", 3 * HOUR_MS, { reward: expect.anything() }, []],
  ["two days later, in the next season,", 2 * DAY_MS, {}, ["run_late"]],
])(
  "a run that ended just before the run championship's season and is reported %s is paid, or the player reads why not",
  async (_case, away, body, reasons) => {
    const [hero] = await enter(opensAt.runChampionship);
    // One minute before the season's end, which is four hours before a Monday begins. Three hours
    // later it is still Sunday, while two days later the next season is running.
    const sundayEvening = nextMonday(clock.now()) + 7 * DAY_MS - 4 * HOUR_MS - MINUTE_MS;
    clock.advance(sundayEvening - clock.now());
    await hero.settle();
    const { playerInfo } = hero.last("RunChampionship_SyncPlayerInfo");
    const run = { value: playerInfo.value + SEGMENT_METRES, battleTime: MINUTE_MS };
    const late = await reportAfter(away, hero, "RunChampionship_EndChallenge", run);
    // For the run that is too late, `body` is `{}`, which matches any reply, so that case rests on
    // the missing error and on the reason.
    expect(late).toMatchObject({ report: { body, error: undefined }, reasons });
  },
);

test.each([
  ["14 min after the run championship's season counts", 14 * MINUTE_MS, undefined],
  ["21 min after it is refused", 21 * MINUTE_MS, ErrorCode.RunChampionship_NotActStart],
])(
  "if a client has sent nothing but reports since, a run that is reported %s",
  async (_case, away, error) => {
    const [hero] = await enter(opensAt.runChampionship);
    const { reportStart } = hero.last("SwitchConfirm");
    const end = nextMonday(clock.now()) + 7 * DAY_MS - 4 * HOUR_MS;
    clock.advance(end - clock.now());
    // The last ordinary request, sent just as the season ends. From here on the client sends only
    // the report, so `away` is also the time since that request.
    await hero.request("Heartbeat");
    clock.advance(away);
    const { playerInfo } = hero.last("RunChampionship_SyncPlayerInfo");
    const run = { value: playerInfo.value + SEGMENT_METRES, battleTime: MINUTE_MS };
    // Sent over the connection that was open all along. Here a late run is refused with an error
    // code instead of being explained by a push.
    expect((await hero.request("RunChampionship_EndChallenge", run, reportStart + 1))!.error).toBe(error);
  },
);
