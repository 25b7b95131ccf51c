/*
 * Plays the run championship on one client whose player carries over from test to test, so the
 * order matters. The first tests run, win and lose during the season; later ones move the clock
 * into the break before Monday to check ranking rewards. Views are driven by taps and read by
 * their texts, while the model is read, and sometimes overwritten, directly.
 */
import { expect, test } from "vitest";
import { DynamicConfigData, ModelManager, RedManager, serverTime, TimeLib } from "#game";
import { DAY, HOUR, playing } from "../../../../../tests/client";
import { battleSceneOf, killHeroes, killMonsters } from "../Battle/endFightForTests";

const client = playing("everything");
const SEASON = "RunChampionshipView";
const RESULT = "RunChampionshipResultView";
const model = () => ModelManager.RunChampionshipModel;
const fight = () => client.screen("RunChampionshipFightView");

test("the dungeon page leads to the run championship's season, which first shows the player's rank", async () => {
  await client.stopFighting();
  // So that somebody is ahead of the test player.
  await client.command("RunChampionship", 2, 5000);
  expect(RedManager.getTips("M_COPY_9")).toBe(true);
  await client.open(SEASON);
  await client.screen("RunChampionshipTipsView");
  await client.tap("RunChampionshipTipsView", "blackbg");
  // The first tap comes too early and must leave the window open; after the wait the same tap
  // closes it.
  expect(client.isSeen("RunChampionshipTipsView")).toBe(true);
  await client.wait(3.2);
  await client.tap("RunChampionshipTipsView", "blackbg");
  expect([RedManager.getTips("M_COPY_9"), client.isSeen("RunChampionshipTipsView")]).toEqual([false, false]);
  await client.close(SEASON);
  await client.open(SEASON);
  // The rank is shown once, so opening the season again goes straight to its page.
  expect(client.isSeen("RunChampionshipTipsView")).toBe(false);
});

test("a won run in the run championship reaches the next distance mark and is paid, and a lost run counts up to where it ended", async () => {
  const from = model().playerInfo?.value ?? 0;
  await client.tap(SEASON, "btn_go");
  const won = await fight();
  await killMonsters(client, won, () => !!won.battleObj?.battleUtil.isGameEnd);
  // The run is already decided here, so the fight window has to ignore this tap; closing now would
  // lose the result.
  await client.tap("RunChampionshipFightView", "btn_close");
  // Before the reply to the won run, a second tap on "go" doesn't start a run over the same 100 metres again.
  client.sandbox.setFaults({ slow: 1500 }, 5000);
  await client.until(() => won._isClosing, "the end of the run");
  await client.wait(0.5);
  await client.tap(SEASON, "btn_go");
  await client.screen(RESULT);
  await client.wait(3);
  // Had the second tap started a run, its window would be open by now.
  expect(client.isSeen("RunChampionshipFightView")).toBe(false);
  expect(client.text(RESULT, "txt_num")).toBe(`${from + 100}M`);
  expect(client.text(RESULT, "list_reward")).toContain("金币");
  // The button for going on belongs to automatic runs, and this one was started by hand.
  expect(client.isSeen(RESULT, "btn_go")).toBe(false);
  await client.tap(RESULT, "blackbg");
  expect(client.text(SEASON, "txt_best")).toBe(`${from + 100}M`);
  // The text says how many metres more lift the player to which place.
  expect(client.text(SEASON, "own.txt_next")).toMatch(/^再跑\d+M，升到第\d+名$/);
  expect(model().place).toBeGreaterThan(0);

  await client.tap(SEASON, "btn_go");
  const run = await fight();
  // This run starts at the mark just won, from + 100, so the hero is stopped more than 10 metres
  // into it but before the next mark at from + 200.
  await client.until(
    () => Number.parseInt(client.text("RunChampionshipFightView", "txt_dist"), 10) > from + 110,
  );
  await killHeroes(client, run);
  await client.screen(RESULT);
  // The model takes the value from the confirmed result, so this compares what was sent with what
  // the window shows.
  const reached = model().playerInfo?.value ?? 0;
  expect([reached > from + 110, reached < from + 200]).toEqual([true, true]);
  expect(client.text(RESULT, "txt_num")).toBe(`${reached}M`);
  await client.tap(RESULT, "blackbg");
});

test("the hero's temperature in the run championship rises with the HP loss, also at a higher battle speed", async () => {
  await client.tap(SEASON, "btn_go");
  const run = await fight();
  const { battleUtil, playerleader } = await battleSceneOf(client, run);
  battleUtil.setBattleSpeed(3);
  // Same clock and starting point as the view's heat, so the battle speed cancels out.
  const seconds = () => battleUtil.getRunTime() - (playerleader?.birthTime ?? 0);
  await client.until(() => seconds() >= 8, "some heat");
  // Without a stage bonus a second adds one degree: 8.4 seconds give 37 + 8 = 45°.
  expect(client.text("RunChampionshipFightView", "txt_wendu")).toBe(`${37 + Math.floor(seconds())}°`);
  await client.tap("RunChampionshipFightView", "btn_close");
});

test("the heat of the run championship doesn't rise while the connection is lost before the first wave", async () => {
  client.expectError(/onError/);
  await client.tap(SEASON, "btn_go");
  const run = await fight();
  // Cut only once the fight window is open, so that the run has begun but the data about its
  // monsters can't arrive.
  client.sandbox.setFaults({ gone: true }, 15_000);
  const { battleUtil, playerleader } = await battleSceneOf(client, run);
  await client.until(() => battleUtil.monsterQueue.getObjCount(), "the first wave", 40);
  // Shows that the battle's clock went on during the wait. Had the heat followed it, 10 seconds
  // without a stage bonus would read 47°, above the limit checked next.
  expect(battleUtil.getRunTime()).toBeGreaterThan(10);
  expect(Number.parseInt(client.text("RunChampionshipFightView", "txt_wendu"), 10)).toBeLessThan(42);
  expect(playerleader?.hpObj?.nowRate).toBeGreaterThan(0.95);
  await client.tap("RunChampionshipFightView", "btn_close");
});

test("with the privilege card one won run in the run championship follows another, until the player stops", async () => {
  // Without the privilege the button leads to the card's window instead of a run.
  await client.tap(SEASON, "btn_auto");
  await client.screen("PrivilegeCardView");
  await client.close("PrivilegeCardView");
  // Replaces the method on the shared model and isn't undone, so later tests have the privilege
  // too.
  model().isVip = () => true;
  await client.tap(SEASON, "btn_auto");
  await killMonsters(client, await fight());
  await client.screen(RESULT);
  // During the countdown a tap on the background must not close the result; the button's text,
  // read next, proves it is still there.
  await client.tap(RESULT, "blackbg");
  expect(client.text(RESULT, "btn_go")).toContain("秒后自动挑战");
  // No tap leads here: the countdown opens this fight by itself.
  await killMonsters(client, await fight());
  await client.screen(RESULT);
  await client.tap(RESULT, "btn_stop");
  // Longer than the countdown of 3 seconds, so a run that wasn't stopped would have covered the
  // season page.
  await client.wait(4);
  expect([model().autoBattle, client.isSeen(SEASON)]).toEqual([false, true]);
});

test("after the track's last distance mark was paid, a run shows no reward, also after a lost one", async () => {
  const LAST_MARK = 5500;
  const before = model().playerInfo?.value ?? 0;
  // Puts the player on the last mark, beyond which there is no segment, so the next run repeats
  // the last one.
  await client.command("RunChampionship", 3, LAST_MARK);
  await client.open(SEASON);
  await client.tap(SEASON, "btn_go");
  await killHeroes(client, await fight());
  await client.screen(RESULT);
  await client.tap(RESULT, "blackbg");
  // The lost run lowers the current value below the mark while the best value stays. The next run
  // aims at the same mark again, and only the best value tells that it was paid.
  expect(model().playerInfo?.value).toBeLessThan(LAST_MARK);
  await client.tap(SEASON, "btn_go");
  const { frame } = (await fight()).ui;
  expect(frame.ui.rewards.ui.list.numItems).toBe(0);
  await client.tap("RunChampionshipFightView", "btn_close");
  // The following tests use the same player, so the earlier distance is handed back.
  await client.command("RunChampionship", 3, before);
});

/**
 * Moves the clock to 3 hours before the new week, when the season is over, and returns the seconds
 * that were left until Monday before the jump.
 */
async function skipToBreak() {
  await client.goHome();
  const toMonday = TimeLib.nextWeekBeginTime() - serverTime();
  await client.comeBack(toMonday - 3 * HOUR);
  await client.stopFighting();
  return toMonday;
}

test("on a busy server, players below the listed places of the run championship see their place and their reward, too", async () => {
  const LISTED = 5;
  // Cuts the ranking to 5 rows but leaves the player's own row alone, as on a server with more
  // players than the list holds. The replacement stays in place; calling this twice only cuts the
  // short list again.
  const openWithShortList = async () => {
    const { RankModel } = ModelManager;
    const all = RankModel.getRankList.bind(RankModel);
    RankModel.getRankList = (type) => all(type).slice(0, LISTED);
    // Loads the ranking again, because the model keeps the list it got before the cut.
    model().reqRank();
    await client.open(SEASON);
    await client.wait(1);
    expect(model().place).toBeGreaterThan(LISTED);
    expect(client.text(SEASON, "own.txt_rank")).toBe(`${model().place}`);
  };
  await openWithShortList();
  // The player just ahead isn't listed, so the goal is the last listed place, the 5th.
  expect(client.text(SEASON, "own.txt_next")).toMatch(new RegExp(`^再跑\\d+M，升到第${LISTED}名$`));
  await client.tap(SEASON, "btn_me");
  await skipToBreak();
  await openWithShortList();
  // The red dot follows the player's own place, so it has to appear although no listed row is
  // theirs.
  expect([RedManager.getTips("V_ACTIVITY_11_RANKREWARD"), client.isSeen(SEASON, "own.red_img")]).toEqual([
    true,
    true,
  ]);
});

test("after the run championship's season the player can claim their reward box, and can't start a run", async () => {
  const toMonday = await skipToBreak();
  expect([toMonday < 7 * DAY, RedManager.getTips("V_ACTIVITY_11_RANKREWARD")]).toEqual([true, true]);
  await client.open(SEASON);
  expect([client.isSeen(SEASON, "btn_go"), client.isSeen(SEASON, "btn_auto")]).toEqual([false, false]);
  await client.wait(1);
  await client.tap(SEASON, "btn_me");
  await client.wait(1);
  // The list's first item, number 0, is place 4, so a player in place 6 is item 2.
  const own = model().place - 4;
  const before = client.ownedAmount(52001);
  await client.tap(SEASON, `rankList.${own}.box`);
  await client.takeReward();
  expect(client.ownedAmount(52001)).toBeGreaterThan(before);
  expect(RedManager.getTips("M_COPY_9")).toBe(false);
  expect(client.text(SEASON, "own")).toContain("本期已收官");
  await client.tap(SEASON, "own.box");
  await client.screen("RunChampionshipRewardView");
});

// showTips only returns true in the break, and nothing here moves the clock: the test relies on
// the status it finds.
test("a player who hasn't run is told to wait during the break between seasons of the run championship", async () => {
  model().isJoin = false;
  expect(model().showTips()).toBe(true);
  await client.wait(0.5);
  expect(client.text()).toContain(DynamicConfigData.Desc.runChampionshipView_desc6);
});

test("the run team has as many heroes as the rank allows, and needs at least one", async () => {
  const TEAM = "RunChampionshipTeamView";
  await client.goHome();
  // Replaces the whole record, so the team is empty and dan 2 allows two heroes.
  model().playerInfo = { dan: 2 };
  await client.open(TEAM);
  await client.tap(TEAM, "btn_go");
  expect(client.text()).toContain("请先上阵");
  // More taps than the two free places, so the limit's message has to come up.
  for (const hero of [0, 0, 1, 2]) await client.tap(TEAM, `teamList.${hero}`);
  expect(client.text()).toContain("最多上阵2个英雄");
  // This place needs a higher rank, and the tap names it.
  await client.tap(TEAM, "hero4");
  expect(client.text()).toContain(`${DynamicConfigData.t_RunChampionshipConfig[4].rank}段位解锁`);
  // Remembered before the first hero is taken out, because the second then moves up to the front.
  const [, second] = model().playerInfo?.teamData ?? [];
  await client.tap(TEAM, "hero1");
  expect([model().playerInfo?.teamData, client.text(TEAM, "txt_num")]).toEqual([[second], "可上阵：1/2"]);
});
