/*
 * Plays the contest through client requests, in a test world whose clock moves only when a test
 * skips time or restarts it. createContestants enters one player per given server and brings them
 * to the point at which the arena opens. From there a test either fights the positioning matches
 * or calls enlist, which sets a rank tier and signs everybody up. The order of days matters:
 * signing up works on Thursday, challenges from Friday on.
 */
import { expect, test } from "vitest";
import { AppearanceType, DAY_MS, HOUR_MS, nextMonday, SECOND_MS, TestType } from "#rules";
import { opensAt } from "../../balance";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { POSITIONING_MATCHES, STAGE_MAIL } from "./contestBalance";
import { maskedAppearances } from "./maskedAppearances";

/** `value1` of the test command that sets the rank tier. */
const TO_DAN = 2;

/** Players can sign up for the second stage on Thursday, and fight from Friday on. */
const [THURSDAY, FRIDAY] = [3 * DAY_MS + 10 * HOUR_MS, 4 * DAY_MS + 10 * HOUR_MS];

/** On a Wednesday. */
function createContestants(...servers: number[]) {
  const world = new TestWorld();
  const enter = (server: number) => world.enter(`oneHour${server}`, server);
  const heroes = servers.map((server) => {
    const hero = enter(server);
    hero.inTransaction((player) => fastForwardTo(player, opensAt.crossArena));
    return hero;
  });
  // Jumps to a time counted from the Monday on which the current week began: the next Monday less
  // seven days. It is meant for moments still ahead, so calls have to go forward through the week.
  const until = (time: number) => {
    const now = heroes[0].player.now();
    world.skip(nextMonday(now) - 7 * DAY_MS + time - now);
  };
  return { world, heroes, until, enter };
}

const infoOf = (hero: TestPlayer) => hero.request("CrossQualifying_GetInfo", {}).result ?? {};
const roomOf = (hero: TestPlayer) => hero.request("CrossQualifying_GetRoomInfo", {}).roomInfo ?? [];
/**
 * Undefined if the player isn't in the group that the hero sees.
 */
const scoreIn = (hero: TestPlayer, id: number) => roomOf(hero).find(({ playerId }) => playerId === id)?.score;
const signUp = (hero: TestPlayer, stage = 2) => hero.request("CrossQualifying_Apply", { stage });
const stageMails = (hero: TestPlayer) =>
  (hero.request("Mail_GetMail", { page: 1 }).mailList ?? []).filter(({ confId }) => confId === STAGE_MAIL);

/**
 * The test command also marks the positioning matches as finished, without which signing up would
 * be refused. All start in tier 3, so they can share a group.
 */
function enlist(heroes: TestPlayer[], until: (time: number) => void) {
  until(THURSDAY);
  for (const hero of heroes) {
    hero.request("Test_Cmd", { type: TestType.CrossQualifying, value1: TO_DAN, value2: 3 });
    signUp(hero);
  }
  until(FRIDAY);
}

test("ten positioning matches give a new player a rank tier, after which they can sign up for a stage", () => {
  const {
    world,
    heroes: [hero],
    until,
  } = createContestants(1);
  const fight = (result: boolean) => {
    // The list is drawn anew after each match, so it has to be asked for each time. Its first
    // entry is the weakest opponent.
    const [{ value }] = infoOf(hero).matchList ?? [];
    hero.request("CrossQualifying_StartPositioningMatch", { challengeId: value });
    world.skip(30 * SECOND_MS);
    return hero.request("CrossQualifying_EndPositioningMatch", { result }).result;
  };
  until(THURSDAY);
  // The sign-up phase has already begun, so the unfinished matches are the only obstacle.
  expect(() => signUp(hero)).toThrow("CrossQualifying_MatchNotFinish");
  // Four wins, then six losses.
  for (let i = 0; i < POSITIONING_MATCHES; i++) fight(i < 4);
  expect(infoOf(hero)).toMatchObject({ matchDan: 3, matchWinCount: 4, matchList: [] });
  // Lost matches pay as well: ten times 20 make 200.
  expect(hero.ownedAmount("ArenaScore")).toBe(20 * POSITIONING_MATCHES);

  // The first stage no longer takes sign-ups on Thursday, while the second does.
  expect(() => signUp(hero, 1)).toThrow("CrossQualifying_NotInApplyStatus");
  signUp(hero);
  expect(infoOf(hero)).toMatchObject({ dan: 3, apply: [{ key: 2 }] });
  expect(() => signUp(hero)).toThrow("CrossQualifying_repetitionApply");
});

test("the opponents shown for a positioning match can be fought even if the player gets stronger meanwhile, and the next ones match the new strength", () => {
  const {
    world,
    heroes: [hero],
  } = createContestants(1);
  const offered = () => (infoOf(hero).matchList ?? []).map(({ value }) => value);
  // Noted before the player grows, so that the fight below uses an opponent chosen for the old
  // strength.
  const seen = offered();
  hero.inTransaction((player) => fastForwardTo(player, opensAt.crossArena + 60));
  const { battleInfo } = hero.request("CrossQualifying_StartPositioningMatch", { challengeId: seen[0] });
  // Entry 2 is the opponent's side. The first on the list has to wear the first mask.
  const mask = battleInfo.battleInfos[2].useAppearance?.[AppearanceType.Career]?.useId;
  expect(mask).toBe(maskedAppearances[0].id);
  world.skip(30 * SECOND_MS);
  hero.request("CrossQualifying_EndPositioningMatch", { result: true });
  // The finished match has cleared the list, and the weakest of the old one is now too weak to be
  // drawn again.
  expect(offered()).not.toContain(seen[0]);
  expect(() => hero.request("CrossQualifying_StartPositioningMatch", { challengeId: seen[0] })).toThrow(
    "CrossQualifying_ErrorData",
  );
});

test("leaving the last positioning match counts as a loss, but the player gets their rank tier", () => {
  const {
    world,
    heroes: [hero],
    until,
    enter,
  } = createContestants(1);
  until(THURSDAY);
  for (let match = 1; match <= POSITIONING_MATCHES; match++) {
    const [{ value }] = infoOf(hero).matchList ?? [];
    hero.request("CrossQualifying_StartPositioningMatch", { challengeId: value });
    world.skip(30 * SECOND_MS);
    // The tenth match is begun but never ended.
    if (match < POSITIONING_MATCHES) hero.request("CrossQualifying_EndPositioningMatch", { result: true });
  }
  hero.leave();
  // The login is what counts the abandoned match, so the player has to enter again before the
  // number is checked.
  const again = enter(1);
  expect(infoOf(again)).toMatchObject({ positioningMatch: POSITIONING_MATCHES, matchList: [] });
  signUp(again);
});

test("players of two servers meet in a contest group: both scores change, and both can read about the fight, also after a restart", () => {
  const { world, heroes, until, enter } = createContestants(1, 5);
  const [one, other] = heroes;
  enlist(heroes, until);
  // Only two have signed up; computer players fill the other places.
  expect(roomOf(one)).toHaveLength(20);
  // Compares the order too, so both must see the same ranking.
  expect(roomOf(other).map(({ playerId }) => playerId)).toEqual(roomOf(one).map(({ playerId }) => playerId));

  const panel = { serverId: 5, playerId: other.player.id };
  expect(one.request("Player_GetPlayerPanelInfos", panel).panelData).toBeDefined();

  const start = (playerId: number) => one.request("CrossQualifying_StartChallenge", { playerId });
  // A score can already differ from 0 before the fight, so the loser's is checked against what it
  // was: before less 16.
  const [before, after] = [scoreIn(one, other.player.id) ?? 0, 16];
  start(other.player.id);
  world.skip(30 * SECOND_MS);
  // The random values sent here have to come back in the replay that the opponent opens below.
  const { players, rewards } = one.request("CrossQualifying_EndChallenge", { result: true, battleRand: [7] });
  expect([rewards?.[0].amount, one.ownedAmount("ArenaScore")]).toEqual([20, 20]);
  expect([players[1].score, players[2].score]).toEqual([after, -after]);
  expect(scoreIn(other, other.player.id)).toBe(before - after);
  const [{ recordId = "" } = {}] = other.request("CrossQualifying_QueryBattleRecord", {}).records ?? [];
  other.request("Battle_GetBattleRecord", { recordId });
  expect(other.last("Battle_BattleRecordData")?.battleInfo).toMatchObject({ result: true, battleRand: [7] });

  // Three refusals: the same opponent twice on one day, oneself, and ending a duel that isn't in
  // progress.
  expect(() => start(other.player.id)).toThrow("CrossQualifying_ChallengeSamePlayer");
  expect(() => start(one.player.id)).toThrow("CrossQualifying_StartChallengeErrorData");
  expect(() => one.request("CrossQualifying_EndChallenge", { result: true })).toThrow(
    "Arena_NotUnderFighting",
  );
  // A new day clears the list of challenged players, so the same opponent is allowed again. The
  // restart then interrupts this second duel.
  world.skip(DAY_MS);
  start(other.player.id);
  world.restart();
  // Exactly one record: the interrupted duel is settled only when its challenger logs in, which
  // doesn't happen here.
  expect(enter(5).request("CrossQualifying_QueryBattleRecord", {}).records).toMatchObject([{ recordId }]);
});

test("in the cross-server contest a player has five free challenges per day, and can buy five more at rising prices", () => {
  const {
    world,
    heroes: [hero],
    until,
  } = createContestants(1);
  enlist([hero], until);
  // Each rival is used once, because a second challenge on the same day would be refused for
  // another reason than the one tested.
  const rivals = roomOf(hero).filter(({ playerId }) => playerId !== hero.player.id);
  const start = () =>
    hero.request("CrossQualifying_StartChallenge", { playerId: rivals.pop()?.playerId ?? 0 });
  // Defeats use up challenges just as victories do.
  for (let i = 0; i < 5; i++) {
    start();
    world.skip(30 * SECOND_MS);
    hero.request("CrossQualifying_EndChallenge", { result: false });
  }
  expect(start).toThrow("CrossQualifying_ChallengeCountError");
  const before = hero.ownedAmount("Diamond");
  expect(hero.request("CrossQualifying_BuyTimes", { num: 2 })).toMatchObject({
    buyTimes: 2,
    refreshTimes: 2,
  });
  // The first two prices add up to 60.
  expect(before - hero.ownedAmount("Diamond")).toBe(60);
  start();
  // Two of the five purchases are made, so three remain and four are too many.
  expect(() => hero.request("CrossQualifying_BuyTimes", { num: 4 })).toThrow("ParamError");
});

test("a contest stage that ends during a long absence is rewarded once, and the player isn't signed up for ever", () => {
  const { world, heroes, until, enter } = createContestants(1);
  enlist(heroes, until);
  const [hero] = heroes;
  // The last in the ranking at this moment.
  const weakest = roomOf(hero).at(-1)?.playerId ?? 0;
  hero.request("CrossQualifying_StartChallenge", { playerId: weakest });
  world.skip(30 * SECOND_MS);
  hero.request("CrossQualifying_EndChallenge", { result: true });
  // The stage ends while nobody is online, and the player returns weeks later.
  world.restart(25 * DAY_MS);
  const back = enter(1);
  // Exactly one mail, however many days were missed.
  expect(stageMails(back)).toHaveLength(1);
  // The sign-up has ended with its stage, so the player is free to choose another.
  expect(infoOf(back).apply).toBeUndefined();
  expect(infoOf(back)).toMatchObject({ lastDan: 3, refreshTimes: 5 });
  const { rank = [] } = back.request("CrossQualifying_GetFinalRankData", {});
  // The final ranking must list the player once, not once per stage or login.
  expect(rank.filter(({ id }) => id === back.player.id)).toHaveLength(1);
});
