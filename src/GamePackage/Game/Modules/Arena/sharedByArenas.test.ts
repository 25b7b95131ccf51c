/*
 * Checks what the player sees when taps, replies and duels overlap in the arenas, and what the
 * server records of it. Each test starts with a newly entered player, so scores, tries and tickets
 * don't carry over. Many tests first bring up a list through openList or openContest, then slow,
 * freeze or cut off the sandbox's server, and at the end compare the client's windows and model
 * with what the duel should have led to. A fault has to be set before the tap that it should
 * affect.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { ViewManager } from "#core";
import { BagType, DynamicConfigData, ModelManager, RankType, RedManager } from "#game";
import { applyDuelScore, arenaRanking } from "../../../../../sandbox/features/SingleArena/scoresAndSeason";
import { DAY, playing } from "../../../../../tests/client";
import { loseSession } from "../../../../../tests/loseConnection";
import examples from "../SingleArena/screenExamples";
import { showResult } from "./ArenaResultView";

const client = playing("everything");
const MAX_FIGHT_SECONDS = 120;
const LIST = "ArenaSelectBattleView";
const CONTEST = "CrossQualifyingView";
const RESULT = "ArenaResultView";
const model = () => ModelManager.ArenaModel;

beforeEach(() => client.enterNew("everything"));

async function openList() {
  await client.stopFighting();
  await client.open("ArenaMainView", { page: "SingleArenaView" });
  await client.tap("SingleArenaView", "btn_go");
  await client.screen(LIST);
  await client.wait(1);
}

async function openContest() {
  await client.stopFighting();
  await client.open("ArenaMainView", { page: CONTEST });
  await client.wait(1);
}

/** The server's replies come after the next tap. */
const slow = (seconds: number) => client.sandbox.setFaults({ slow: 1000 * seconds }, 5000 * seconds);

test("tapping two opponents before the first reply uses up only one challenge", async () => {
  await openList();
  const tries = model().getSingleArenaTimes();
  slow(0.6);
  await client.tap(LIST, "list_rank.4.btn_battle");
  await client.tap(LIST, "list_rank.3.btn_battle");
  // Outlasts the replies, which are slowed by 0.6 seconds, so a second challenge would have been
  // charged by now.
  await client.wait(4);
  expect(tries - model().getSingleArenaTimes()).toBe(1);
});

test("watching another fight's replay meanwhile doesn't change the result of the player's own duel", async () => {
  // This first duel is played by requests alone, without a window. It leaves a record whose id can
  // be replayed later, during the other arena's duel.
  const { challengeInfo = [] } = await client.request("SingleArena_GetChallengeList", {});
  await client.request("SingleArena_StartChallenge", { playerId: challengeInfo.at(-1)!.playerId! });
  await client.skip(30);
  await client.request("SingleArena_EndChallenge", { result: true, battleRand: [] });
  const { records = [] } = await client.request("SingleArena_QueryBattleRecord", {});
  await openContest();
  await client.tap(CONTEST, "list_robot.4.btn_fight");
  const own = await client.screen("CrossQualifyingFightView");
  const report = vi.spyOn(ModelManager.CrossQualifyingModel, "reqEndChallenge");
  await client.request("Battle_GetBattleRecord", { recordId: records[0].recordId! });
  await client.wait(5);
  // End the replay, if it has opened.
  const replay = ViewManager.getView("SingleArenaFightView") || undefined;
  // If no replay has opened, the fallback to an empty list skips the loop, and the check below
  // still has to hold.
  for (const rival of replay?.paramObj?.battleObj.battleUtil.heroRightCampQueue.getAllObj() ?? [])
    rival.onCrush();
  await client.wait(2);
  expect([own.paramObj?.battleObj.battleUtil.isGameEnd, report.mock.calls.length]).toEqual([false, 0]);
});

test.each([
  ["won", true],
  ["lost", false],
])(
  "a duel that was %s while the connection was lost keeps its result after the next login",
  async (_case, hasWon) => {
    await openList();
    await client.tap(LIST, "list_rank.4.btn_battle");
    const { paramObj } = await client.screen("SingleArenaFightView");
    const { battleUtil } = paramObj!.battleObj;
    // The player stands in the left camp, so a win means crushing the right one and a loss the
    // left one.
    const losers = battleUtil[hasWon ? "heroRightCampQueue" : "heroLeftCampQueue"];
    // An empty camp would leave nothing to crush, and the duel would run on without the wanted
    // result.
    await client.until(() => losers.getObjCount() > 0, "the fighters");
    await client.wait(4);
    client.expectError(/onError/);
    client.sandbox.setFaults({ gone: true });
    // Walks a copy, so the loop doesn't depend on whether a crushed fighter leaves the camp at
    // once.
    for (const loser of [...losers.getAllObj()]) loser.onCrush();
    await loseSession(client);
    await client.enter();
    const { records = [] } = await client.request("SingleArena_QueryBattleRecord", {});
    expect(records[0].players[1].hasWon ?? false).toBe(hasWon);
  },
);

test("a duel that was won while the connection was being lost stays won, even if the player keeps tapping", async () => {
  await openList();
  await client.tap(LIST, "list_rank.4.btn_battle");
  const { paramObj } = await client.screen("SingleArenaFightView");
  const { heroRightCampQueue: rivals } = paramObj!.battleObj.battleUtil;
  await client.until(() => rivals.getObjCount() > 0, "the rival");
  await client.wait(1);
  client.sandbox.game.freeze();
  for (const rival of rivals.getAllObj()) rival.onCrush();
  await client.until(() => client.isSeen(LIST), "the list");
  const isFightOrResultOpen = () => client.visibleViews().some((name) => /ArenaFight|ArenaResult/.test(name));
  // Taps may fail while the game is frozen; such errors are swallowed and the tap is repeated, at
  // most 100 times, until a fight or a result shows.
  for (let taps = 0; taps < 100 && !isFightOrResultOpen(); taps++)
    await client.tap(LIST, "list_rank.3.btn_battle").catch(() => {});
  await client.wait(3);
  const { records = [] } = await client.request("SingleArena_QueryBattleRecord", {});
  // The repeated taps may have led to a second duel, so this reads the last record in the list,
  // where the test above reads the first.
  expect(records.at(-1)!.players[1].score).toBeGreaterThan(0);
});

test("if the player leaves the arena before the duel begins, their reward boxes are still opened afterwards", async () => {
  await openList();
  // At 1.5 seconds the reply is still on its way when the player goes home, so the duel begins
  // outside the arena.
  slow(1.5);
  await client.tap(LIST, "list_rank.4.btn_battle");
  await client.goHome();
  await client.until(() => client.isSeen("ArenaResultView"), "the result", MAX_FIGHT_SECONDS);
  await client.wait(1);
  await client.tap("ArenaResultView", "btn_ok");
  const box = Object.values(DynamicConfigData.t_item).find(({ category }) => category === BagType.OpenBox)!;
  await client.give(box.code);
  await client.wait(10);
  expect(client.ownedAmount(box.code)).toBe(0);
});

test("an arena reward isn't offered again while the request that claims it is pending", async () => {
  const REWARD = "ArenaDailyRewardView";
  await client.command("Arena", 6, 5);
  await client.request("Arena_StartChallenge", {});
  await client.skip(30);
  await client.request("Arena_EndChallenge", { result: true });
  await client.comeBack(DAY);
  await client.stopFighting();
  model().isNew = false;
  await client.open("ArenaView", { type: RankType.Arena });
  await client.screen(REWARD);
  slow(1.5);
  await client.tap(REWARD, "btn_get");
  // The claim is still unanswered here. Closing the window now gives the client the chance to
  // offer the reward a second time, and the five seconds after that leave time for it to happen.
  await client.close(REWARD);
  await client.wait(5);
  await client.takeReward();
  await client.wait(1);
  expect(client.visibleViews()).not.toContain(REWARD);
});

test("the arenas show a red dot while there are tries left, and again when a ticket arrives", async () => {
  await client.stopFighting();
  const { singleTicket, ticket } = model();
  const redDots = () => ({
    arena: RedManager.getTips("V_SingleArena"),
    ladder: RedManager.getTips("V_ACTIVITY_25_hasTimes"),
  });
  for (const code of [singleTicket, ticket]) await client.setAmount(code, 1);
  expect(redDots()).toEqual({ arena: true, ladder: true });
  // Each duel must use up a try, or this loop would not end.
  while (model().getSingleArenaTimes() > 0) {
    const { challengeInfo = [] } = await client.request("SingleArena_GetChallengeList", {});
    await client.request("SingleArena_StartChallenge", { playerId: challengeInfo[0].playerId! });
    await client.skip(30);
    await client.request("SingleArena_EndChallenge", { result: true, battleRand: [] });
  }
  await client.setAmount(ticket, 0);
  expect(redDots()).toEqual({ arena: false, ladder: false });
  for (const code of [singleTicket, ticket]) await client.give(code);
  await client.wait(0.5);
  expect(redDots()).toEqual({ arena: true, ladder: true });
});

const isResultShown = () => client.isSeen(RESULT);

test("a player who has left the arena before the duel also reads their new place in its result", async () => {
  await openList();
  slow(0.8);
  await client.tap(LIST, "list_rank.4.btn_battle");
  await client.goHome();
  await client.screen("SingleArenaFightView");
  client.onServer((player) => {
    const best = () => arenaRanking(player.realm)[0].player;
    // Runs on the server during the fight and scores duels against whoever leads until the player
    // leads, so the place changes before the result is shown.
    while (best() !== player) applyDuelScore(player, best());
  });
  await client.until(isResultShown, "the result", MAX_FIGHT_SECONDS);
  await client.wait(1);
  const [before, after] = ["before", "after"].map((when) =>
    Number(client.text(RESULT, `places.txt_${when}` as "places.txt_before")),
  );
  // A lower number is a better place. Text that isn't a number becomes NaN, which fails this
  // comparison too.
  expect(after).toBeLessThan(before);
  const { myRankData } = await client.request("Rank_GetRankData", { rankType: RankType.SingleArena });
  expect(after).toBe(myRankData?.rank);
});

test("a duel's result that is still open is replaced by the next one; if that duel has begun, its result comes first", async () => {
  const [own, opponent] = [
    examples.ArenaResultView.args.players[1],
    examples.ArenaResultView.args.players[2],
  ];
  const end = (score: number) =>
    showResult({ players: { 1: { ...own, score }, 2: opponent } }, () => [30, 30]);
  // The second call comes while the first result is still open; the negative score must replace
  // the win, so the text for a lost duel is expected.
  for (const score of [8, -8]) {
    end(score);
    await client.wait(3);
  }
  expect(client.text(RESULT)).toContain("挑战失败");
  await client.close(RESULT);

  await openList();
  await client.tap(LIST, "list_rank.4.btn_battle");
  await client.screen("SingleArenaFightView");
  // Handed in while the real duel is running, so it has to wait: the duel's own result is read
  // first, without this opponent's name, and this one follows once that is closed.
  end(-8);
  await client.until(isResultShown, "the result", MAX_FIGHT_SECONDS);
  expect(client.text(RESULT)).not.toContain(opponent.name);
  await client.close(RESULT);
  await client.until(isResultShown, "the earlier result");
  expect(client.text(RESULT)).toContain(opponent.name);
});

test("an item's description that was opened while the duel's request was pending doesn't cover the duel", async () => {
  await openList();
  slow(0.8);
  await client.tap(LIST, "list_rank.4.btn_battle");
  // Opened in the gap between the tap and the slowed reply; the exact list below then requires
  // that it has gone.
  await client.open("NewItemTipsView", { code: model().singleTicket });
  await client.screen("SingleArenaFightView");
  await client.wait(0.5);
  expect(client.visibleViews()).toEqual(["SingleArenaFightView"]);
});
