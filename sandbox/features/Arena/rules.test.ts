/*
 * Plays the ladder through the requests a client would send, in a test world whose clock is moved
 * by hand. Helpers log a player in, fight duels, set the dan and read the last state that was
 * pushed. Where a test needs a certain place in the group, it writes the won points directly
 * instead of fighting for them. Seasons end on Monday, so many tests skip to shortly before or
 * after it.
 */
import { expect, test } from "vitest";
import {
  AppearanceType,
  attribute,
  DAY_MS,
  FightAttrType,
  HOUR_MS,
  MINUTE_MS,
  nextMonday,
  RankType,
  SECOND_MS,
  TestType,
} from "#rules";
import { goods } from "../../currenciesAndMaterials";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { LadderMail, TICKETS } from "./ladderRewards";
import { ladderGroupOf } from "./season";

const TICKET = goods.ladderTickets.code;
/**
 * Must equal Command.ToDan in rules.ts, whose enum isn't exported.
 */
const TO_DAN = 6;

/** On a Wednesday morning. */
function startOnLadder(account = "everything") {
  const world = new TestWorld();
  const hero = world.enter(account);
  // Without a playerId the server picks the opponent. A refusal at the start throws before the
  // clock moves, so the tests can expect it from the whole call.
  const fight = (result: boolean, playerId?: number) => {
    hero.request("Arena_StartChallenge", { playerId });
    world.skip(30 * SECOND_MS);
    return hero.request("Arena_EndChallenge", { result });
  };
  return { world, hero, fight };
}

/**
 * Reading the board has effects: it joins the player to a group and sets isNew to false.
 */
const board = (hero: TestPlayer) => hero.request("Rank_GetRankData", { rankType: RankType.Arena });
/**
 * This also takes the player out of the present group, so the scores won there no longer count for
 * them.
 */
const toDan = (hero: TestPlayer, dan: number) =>
  hero.request("Test_Cmd", { type: TestType.Arena, value1: TO_DAN, value2: dan });
/**
 * The state last pushed, not a fresh request: it is only as new as the last event that sent it.
 */
const infoOf = (hero: TestPlayer) => hero.last("Arena_SyncPlayerInfo")?.playerInfo;
const mailTemplatesOf = (hero: TestPlayer) =>
  (hero.request("Mail_GetMail", { page: 1 }).mailList ?? []).map(({ confId }) => confId);

test("a player has a fixed number of ladder tickets per day, and additional ones cost more each time", () => {
  const { world, hero, fight } = startOnLadder();
  expect(hero.ownedAmount(TICKET)).toBe(TICKETS);
  for (let i = 0; i < TICKETS; i++) fight(true);
  // The ticket is paid at the start, so this duel never begins and leaves nothing to end.
  expect(() => fight(true)).toThrow("ItemNotEnough");
  const before = hero.ownedAmount("Diamond");
  hero.request("Arena_BuyTimes", {});
  hero.request("Arena_BuyTimes", {});
  // Both purchases together cost 60, and both tickets are still there because no duel has been
  // fought since.
  expect([before - hero.ownedAmount("Diamond"), hero.ownedAmount(TICKET)]).toEqual([60, 2]);
  expect(hero.last("Arena_RefreshTimes")).toEqual({ buyTimes: 2 });
  const score = () => board(hero).myRankData?.value ?? 0;
  const best = score();
  expect(best).toBeGreaterThan(1050);
  // The pay for a fight comes after a defeat too; only the score falls.
  expect(fight(false).rewards).toMatchObject([{ amount: 10 }]);
  expect(score()).toBeLessThan(best);
  world.skip(DAY_MS);
  hero.request("Arena_BuyTimes", {});
  // The count starts again with the new day, so this purchase is the first and not the third.
  expect(hero.last("Arena_RefreshTimes")).toEqual({ buyTimes: 1 });
});

/**
 * A player of dan 3 whose place in the group follows from the given points; with no fights there
 * is nothing to be rewarded for.
 */
function playerWithPoints(points: number, fights = 1) {
  const { world, hero, fight } = startOnLadder();
  toDan(hero, 3);
  board(hero);
  for (let i = 0; i < fights; i++) fight(true);
  // Replaces what the fights have won. 5000 puts the player far ahead of the others and -5000 far
  // behind, whatever the bots' scores are.
  hero.inTransaction((player) => void (ladderGroupOf(player).won[player.id] = points));
  return { world, hero };
}

test("the ladder's daily reward depends on the place, and only players who have fought get it", () => {
  // Builds a new world for each call, so the two amounts compared below don't influence each
  // other.
  const paid = (points: number, fights?: number) => {
    const { world, hero } = playerWithPoints(points, fights);
    world.skip(DAY_MS);
    const before = hero.ownedAmount("ArenaScore");
    hero.request("Arena_GetArenaReward", { type: 1 });
    return hero.ownedAmount("ArenaScore") - before;
  };
  expect(paid(5000)).toBeGreaterThan(paid(-5000));
  // Without a fight the reward is empty, which is refused with the same code as one already
  // claimed.
  expect(() => paid(5000, 0)).toThrow("Arena_DailyRewardHadGot");
});

// The points decide the place, and the dan is the one expected after starting from 3.
test.each([
  ["among the first is promoted", 5000, 4],
  ["in the middle keeps their dan", 0, 3],
  ["among the last is demoted", -5000, 2],
])("at the end of a ladder season, a player %s", (_where, points, dan) => {
  const { world, hero: fighter } = playerWithPoints(points);
  fighter.leave();
  // Ends one minute into Monday. The player is away meanwhile and learns of the new dan at the
  // next login.
  world.skip(nextMonday(fighter.player.now()) - fighter.player.now() + MINUTE_MS);
  const hero = world.enter("everything");
  expect(infoOf(hero)?.dan).toBe(dan);
  // Row 3 is that of the dan in which the season was played: the reward doesn't follow the
  // promotion or demotion.
  const [pay] = hero.player.row("t_ArenaReward", 3).stagereward;
  const before = hero.ownedAmount(pay);
  hero.request("Arena_GetArenaReward", { type: 2 });
  expect(hero.ownedAmount(pay) - before).toBe(pay.amount);
});

test("players who first open the ladder after a season's end are still shown their rank tier", () => {
  const { world, hero } = startOnLadder();
  // The board isn't opened here, since that would set isNew to false. The player stays logged in
  // and gets the new state by push.
  world.skip(nextMonday(hero.player.now()) - hero.player.now() + MINUTE_MS);
  expect(hero.last("Arena_SyncPlayerInfo")?.isNew).toBe(true);
});

test("in ladder duels the skill of the line-up's main hero counts, not that of the hero in battle elsewhere", () => {
  const { hero } = startOnLadder();
  hero.request("Arena_SetRoleInfo", { roleId: 4, assist: {} });
  // Side 1 is the challenger, so these are the attributes with which the player goes into battle.
  const { attrs } = hero.request("Arena_StartChallenge", {}).battleInfo.battleInfos[1];
  // The difference between the duel's attribute and the player's usual one, which includes the
  // hero in battle elsewhere. It is negative where that hero's bonus is missing and positive where
  // hero 4 adds one.
  const bonusOf = (name: "doubleAttack" | "skillAddHurt") =>
    Number(attrs[FightAttrType[name]]?.value ?? 0) - Number(attribute(hero.player, name));
  expect(bonusOf("doubleAttack")).toBeLessThan(0);
  expect(bonusOf("skillAddHurt")).toBeGreaterThan(0);
});

test("a ladder line-up contains each hero only once, only uses unlocked slots, and helps in attack and defence", () => {
  const { hero } = startOnLadder();
  const set = (roleId: number, ...helpers: [pos: number, roleId: number][]) => {
    const assist = Object.fromEntries(helpers.map(([pos, id]) => [pos, { pos, roleId: id }]));
    return hero.request("Arena_SetRoleInfo", { roleId, assist });
  };
  // The player starts in a dan too low for slot 1; dan 3 then opens the two slots used below.
  expect(() => set(1, [1, 2])).toThrow("Arena_AssistPosNotOpen");
  toDan(hero, 3);
  // Hero 1 would be main hero and helper at once. Duplicates are looked for across both roles.
  expect(() => set(1, [1, 1])).toThrow("Arena_ErrorData");
  expect(() => set(99)).toThrow("Arena_RoleNotActivate");
  set(4, [1, 2], [2, 3]);
  const { battleInfos } = hero.request("Arena_StartChallenge", {}).battleInfo;
  const helpers = (side: 1 | 2) => Object.values(battleInfos[side].assist ?? {}).map((one) => one?.role.id);
  expect(helpers(1)).toEqual([2, 3]);
  // The opponent has chosen no helpers, yet gets as many as the challenger's dan allows.
  expect(helpers(2)).toHaveLength(2);
});

test("players who have fought claim the rewards for the day's place and the season's rank tier once; unclaimed ones come by mail", () => {
  const { world, hero, fight } = startOnLadder();
  // Logs out, lets the time pass and logs in again, so rewards are settled while the player is
  // offline.
  const away = (milliseconds: number) => {
    hero.leave();
    world.skip(milliseconds);
    return world.enter("everything");
  };
  toDan(hero, 3);
  const claim = (who: TestPlayer, type: number) => who.request("Arena_GetArenaReward", { type });
  expect(() => claim(hero, 1)).toThrow("Arena_DailyRewardHadGot");
  for (let i = 0; i < 4; i++) fight(true);
  const nextDay = away(DAY_MS);
  expect(infoOf(nextDay)?.rank).toBeGreaterThan(0);
  const before = nextDay.ownedAmount("ArenaScore");
  claim(nextDay, 1);
  expect(nextDay.ownedAmount("ArenaScore")).toBeGreaterThan(before);
  expect(() => claim(nextDay, 1)).toThrow("Arena_DailyRewardHadGot");

  // Stops three minutes before Monday, as a twentieth of an hour is 180 seconds. By then the
  // season is being settled and challenges are refused.
  away(nextMonday(world.clock.now()) - world.clock.now() - HOUR_MS / 20);
  expect(() => fight(true)).toThrow("Arena_IsRewarding");
  // One hour later it is 57 minutes into Monday, and lastDan tells that a season's reward is
  // waiting.
  expect(infoOf(away(HOUR_MS))).toMatchObject({ lastDan: 3 });
  fight(true);
  away(7 * DAY_MS);
  fight(true);
  // Neither reward was claimed after the last fights, so both kinds of mail must have come.
  expect(mailTemplatesOf(away(7 * DAY_MS))).toEqual(
    expect.arrayContaining([LadderMail.Day, LadderMail.Season]),
  );
});

test.each([
  ["claims the season's reward first", "claims", LadderMail.Day],
  ["fights on without claiming", "fights", LadderMail.Season],
])(
  "after a promotion, a player who %s gets the other reward by mail, because the ladder would show a wrong one",
  (_what, does, template) => {
    const { world, hero, fight } = startOnLadder();
    toDan(hero, 3);
    // One hour before Monday is still early enough for a duel.
    world.skip(nextMonday(world.clock.now()) - world.clock.now() - HOUR_MS);
    fight(true);
    // Secures the first place, and with it the promotion from dan 3 to 4.
    hero.inTransaction((player) => void (ladderGroupOf(player).won[player.id] = 5000));
    world.skip(2 * HOUR_MS);
    expect(infoOf(hero)).toMatchObject({ dan: 4, lastDan: 3, rank: 1 });
    // Claiming the season's reward has the day's reward mailed. Fighting on into the next day has
    // the season's mailed instead.
    if (does === "claims") hero.request("Arena_GetArenaReward", { type: 2 });
    else {
      fight(true);
      world.skip(DAY_MS);
    }
    const info = infoOf(hero);
    // In both cases lastDan is gone. A rank remains only after the new fight, which earned a daily
    // place in dan 4.
    expect([info?.dan, info?.lastDan, !!info?.rank]).toEqual([4, undefined, does === "fights"]);
    expect(mailTemplatesOf(hero)).toContain(template);
  },
);

test("a ladder duel that ends after its season has a winner but changes no scores", () => {
  const { world, hero } = startOnLadder();
  hero.request("Arena_StartChallenge", {});
  // The player stays logged in, because a new login would count the open duel as lost.
  world.skip(7 * DAY_MS);
  const { players } = hero.request("Arena_EndChallenge", { result: true });
  const outcome = [1, 2]
    .map((side) => players[side])
    .map(({ hasWon, score, pScore }) => [hasWon, score, pScore]);
  // The winner is still recorded, but the points are 0 and there is no resulting score for either
  // side.
  expect(outcome).toEqual([
    [true, 0, undefined],
    [false, 0, undefined],
  ]);
});

test("a duel from last season doesn't change the new season's scores, even if both players are in the same group again", () => {
  const { world, hero } = startOnLadder();
  const friend = world.enter("everythingToo");
  // Ten minutes before Monday the duel can still begin; the hour skipped later carries it into the
  // new season.
  world.skip(nextMonday(hero.player.now()) - hero.player.now() - 10 * MINUTE_MS);
  const scores = () => [hero, friend].map((one) => board(one).myRankData?.value);
  // Opening both boards puts the two players into a group before one challenges the other.
  scores();
  hero.request("Arena_StartChallenge", { playerId: friend.player.id });
  world.skip(HOUR_MS);
  // Read in the new season, after both have joined again, so that only the old duel's end could
  // change the scores.
  const before = scores();
  hero.request("Arena_EndChallenge", { result: true });
  expect(scores()).toEqual(before);
});

test("real players who join a ladder group replace bots, but none that has been fought", () => {
  const { world, hero, fight } = startOnLadder();
  const rowsOf = (who: TestPlayer) => board(who).rankData ?? [];
  const bots = rowsOf(hero).filter(({ id }) => id !== hero.player.id);
  // A bot from the middle of the ranking; the fight must protect it from being replaced.
  const rival = bots[Math.floor(bots.length / 2)].id;
  fight(true, rival);
  const before = rowsOf(hero);
  const friends = ["everythingToo", "everythingThree"].map((account) => world.enter(account));
  for (const friend of friends) board(friend);
  const now = rowsOf(hero);
  const ids = now.map(({ id }) => id);
  expect(ids).toHaveLength(20);
  expect(ids).toEqual(expect.arrayContaining([rival, ...friends.map(({ player }) => player.id)]));
  const scores = new Map(before.map(({ id, value }) => [id, value]));
  // Two friends take the places of two bots, so 18 of the 20 rows keep their player and score.
  expect(now.filter(({ id, value }) => scores.get(id) === value)).toHaveLength(18);
});

test("only players of the same ladder group can be challenged", () => {
  const { world, hero, fight } = startOnLadder();
  const rows = board(hero).rankData ?? [];
  expect(rows).toHaveLength(20);
  expect(() => fight(true, hero.player.id)).toThrow("Arena_CanNotChallengeSelf");
  // Somebody of the same league who exists but isn't on the board, so that only the group can be
  // the reason for the refusal.
  const stranger = hero.inTransaction(({ world: { league } }) =>
    league.players.find(({ id }) => rows.every((row) => row.id !== id)),
  );
  expect(() => fight(true, stranger?.id)).toThrow("Arena_CanNotChallenge");
  expect(() => world.enter("oneHour").request("Arena_StartChallenge", {})).toThrow("Arena_ArenaNotOpen");
});

test("five neighbours in the upper half of the ladder's ranking wear different clothes", () => {
  const { rankData = [] } = board(startOnLadder().hero);
  // Those without a fashion wear the clothes of their career, so two of the same career count as
  // dressed alike.
  const clothes = rankData.map(({ miniPlayer }) => {
    const { career, useAppearance } = miniPlayer ?? {};
    return useAppearance?.[AppearanceType.Fashion]?.useId ?? `career ${career}`;
  });
  // With 20 rows, i runs from 0 to 5: each five neighbours within the first ten are compared. The
  // list of clothes is the message if it fails.
  for (let i = 0; i + 5 <= rankData.length / 2; i++)
    expect(new Set(clothes.slice(i, i + 5)).size, clothes.join()).toBe(5);
});
