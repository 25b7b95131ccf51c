/*
 * Plays through the ladder on one shared client: first visit and line-up, a duel, rewards, ticket
 * sales and the change of season. The tests must run in this order, since windows, tickets and
 * claimed rewards carry over; the second, for example, taps in the ladder window that the first
 * left open. Time is skipped rather than waited for, and results are read from window texts,
 * models and red dots.
 */
import { expect, test } from "vitest";
import { DynamicConfigData, ModelManager, RankType, RedManager, serverTime, TimeLib } from "#game";
import { ladderGroupOf } from "../../../../../sandbox/features/Arena/season";
import { DAY, playing } from "../../../../../tests/client";
import type { BattleArena } from "../Battle/Duel/BattleArena";

const client = playing("everything");
const MAX_FIGHT_SECONDS = 120;
const model = () => ModelManager.ArenaModel;
/**
 * True only while a window of that name is among the visible ones.
 */
const isOpen = (name: string) => client.visibleViews().includes(name);

test("the list of activities leads to the ladder, which first shows the player's rank tier and sets their line-up", async () => {
  await client.stopFighting();
  await client.command("Arena", 6, 5);
  // The red dot asks for a line-up, which isn't set yet. Opening the rank tier window sets one of
  // four heroes and puts the dot out, as checked below.
  expect(RedManager.getTips("V_ACTIVITY_25_TEAM")).toBe(true);
  await client.open("ActivityInfoView");
  const rows = () => client.find("ActivityInfoView", "win.list_info").getRows();
  await client.tap(
    rows()
      .find((row) => row.name === "25")!
      .getChild("btn_go")!,
  );
  await client.screen("ArenaTipsView");
  // Too early: the window ignores taps until its countdown has reached 0, three seconds later.
  await client.tap("ArenaTipsView", "blackBg");
  expect(isOpen("ArenaTipsView")).toBe(true);
  await client.wait(3);
  await client.tap("ArenaTipsView", "blackBg");
  await client.screen("ArenaView");
  expect([model().getTeamData().length, RedManager.getTips("V_ACTIVITY_25_TEAM")]).toEqual([4, false]);
  // Row 0 shows place 1 only once the list is scrolled to its top.
  client.find("ArenaView", "list_rank").scrollToView(0);
  await client.wait(1);
  expect(client.text("ArenaView", "list_rank.0.txt_rank")).toBe("1");
});

test("helping heroes strike from the side during a ladder duel, and its result moves the player in the ranking", async () => {
  // Loads the ranking of the other arena, where the player has another place.
  await client.open("ArenaMainView", { page: "SingleArenaView" });
  await client.wait(1);
  await client.close("ArenaMainView");
  // Noted before the duel, which changes it; the result window must show it as the place before
  // the fight.
  const { rank } = ModelManager.RankModel.getMyRank(RankType.Arena);
  await client.tap("ArenaView", "btn_go");
  const view = await client.screen("ArenaFightView");
  // Holds each helper once, as camp and position, however often they strike.
  const struck = new Set<string>();
  const mode = view.paramObj as BattleArena;
  // The replaced method is still called, so the fight goes on as usual while the strikes are
  // counted.
  const { showAssistHero } = mode;
  mode.showAssistHero = (camp, pos, state, ...rest) => {
    if (state === 1) struck.add(`${camp} ${pos}`);
    showAssistHero?.(camp, pos, state, ...rest);
  };
  await client.tap("ArenaFightView", "btn_hint");
  await client.until(() => isOpen("ArenaResultView"), "the result", MAX_FIGHT_SECONDS);
  expect(struck.size).toBeGreaterThanOrEqual(3);
  await client.wait(1);
  expect(client.text("ArenaResultView", "places.txt_before")).toBe(`${rank}`);
  await client.tap("ArenaResultView", "btn_ok");
  expect(client.isSeen("GameHintView")).toBe(false);
  expect([model().tickets, client.money("ArenaScore")]).toEqual([4, 10]);
});

test("the ladder's rewards are shown for the player's place on it, also when opened from another arena", async () => {
  const { rank } = ModelManager.RankModel.getMyRank(RankType.Arena);
  await client.open("ArenaMainView", { page: "SingleArenaView" });
  await client.wait(1);
  await client.open("ArenaRankRewardView");
  expect(client.text("ArenaRankRewardView", "daily.txt_myRank")).toBe(`第${rank}名`);
});

test("the reward for the day's place can be claimed the next day, and if the server refuses it, it isn't offered again at once", async () => {
  await client.comeBack(DAY);
  await client.stopFighting();
  expect(RedManager.getTips("V_ACTIVITY_25_RANKREWARD")).toBe(true);
  await client.open("ArenaView", { type: RankType.Arena });
  await client.tap("ArenaDailyRewardView", "btn_get");
  await client.takeReward();
  expect(RedManager.getTips("V_ACTIVITY_25_RANKREWARD")).toBe(false);

  // Only the client's copy of the rank is changed. The reward is thus offered once more although
  // it was already claimed, and after the refusal the window must not come back.
  Object.assign(model().playerInfo ?? {}, { rank: 3 });
  model().checkOpenRewardView();
  await client.screen("ArenaDailyRewardView");
  expect(client.find("ArenaDailyRewardView", "list").numItems).toBeGreaterThan(0);
  await client.tap("ArenaDailyRewardView", "btn_get");
  await client.wait(1);
  expect(isOpen("ArenaDailyRewardView")).toBe(false);
});

test("the day's tickets can be sold out, and are for sale again after midnight", async () => {
  const prices = Object.values(DynamicConfigData.t_ArenaTimesBuy);
  const bought = () => client.text("ArenaBuyItemView", "txt_num");
  await client.give("Diamond", 1000);
  await client.open("ArenaBuyItemView");
  // One purchase for each entry of the price table, with a pause for the reply, so that the last
  // one sells the day out.
  for (const _ticket of prices) {
    await client.tap("ArenaBuyItemView", "buttons.btn_ok");
    await client.wait(1);
  }
  expect(bought()).toContain(`${prices.length}/${prices.length}`);
  // The window stays open over midnight, so its tally must go back to 0 without being opened
  // again.
  await client.skip(TimeLib.getNextCrossTime() - serverTime());
  await client.wait(2);
  expect(bought()).toContain(`0/${prices.length}`);
  await client.close("ArenaBuyItemView");
});

test("between two seasons the ladder shows no red dot, and its open windows are updated for the new season and rank tier", async () => {
  const MINUTE = 60;
  const TEAM = "ArenaTeamView";
  await client.open(TEAM);
  await client.tap(TEAM, "btn_oneKey");
  await client.tap(TEAM, "btn_go");
  await client.until(() => !isOpen(TEAM), "the line-up to be saved");
  // The hero of the highest quality fights, the others help.
  const qualities = model()
    .getTeamData()
    .map(({ roleId }) => DynamicConfigData.t_Hero[roleId].quality);
  expect(qualities).toEqual(qualities.toSorted((a, b) => b - a));
  // Lowers the player's result on the server, so that the new season puts them in another rank
  // tier, checked below as tier 4.
  client.onServer((player) => void (ladderGroupOf(player).won[player.id] = -5000));
  const untilMonday = TimeLib.nextWeekBeginTime() - serverTime();
  // Three steps around the change of week: ten minutes before it the red dot is on, four minutes
  // before it is off, and one minute after it is on again.
  await client.skip(untilMonday - 10 * MINUTE);
  await client.wait(2);
  expect(RedManager.getTips("V_ACTIVITY_25_hasTimes")).toBe(true);
  await client.skip(6 * MINUTE);
  await client.wait(2);
  expect(RedManager.getTips("V_ACTIVITY_25_hasTimes")).toBe(false);
  // Compared by identity later: the new season must bring a new list, not the old one.
  const before = ModelManager.RankModel.getRankList(RankType.Arena);
  // Opened before the season changes, so that its text afterwards shows whether an open window was
  // updated. It must equal that of a freshly opened one.
  await client.open(TEAM);
  await client.skip(5 * MINUTE);
  await client.wait(2);
  expect(RedManager.getTips("V_ACTIVITY_25_hasTimes")).toBe(true);
  expect(ModelManager.RankModel.getRankList(RankType.Arena)).not.toBe(before);
  const lineup = client.text(TEAM);
  await client.close(TEAM);
  expect(client.text("ArenaView", "arenaTitle.txt_rank")).toBe(DynamicConfigData.t_Arena[4].rank);
  await client.open(TEAM);
  expect(client.text(TEAM)).toBe(lineup);
});

test("a season's reward can be claimed only once, and isn't offered again afterwards", async () => {
  const SEASON = "ArenaRewardView";
  await client.goHome();
  // The flag that ArenaTipsView clears as well when it opens.
  model().isNew = false;
  await client.open("ArenaView", { type: RankType.Arena });
  await client.tap(SEASON, "btn_get");
  await client.takeReward();
  expect(RedManager.getTips("V_ACTIVITY_25_RANKREWARD")).toBe(false);
  await client.goHome();
  await client.open("ArenaView", { type: RankType.Arena });
  // Longer than the short delay after which a closed reward window looks for the next reward.
  await client.wait(1);
  expect(isOpen(SEASON)).toBe(false);
});
