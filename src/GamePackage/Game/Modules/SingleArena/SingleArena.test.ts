/*
 * Plays through the arena with a test client and a sandbox server: a fight, its replay, sharing
 * it, tickets, the end of a season, the ranking and the refresh of opponents. The tests share one
 * client and depend on their order, because tries, points and open windows carry over from one to
 * the next. The fight in the first test, for example, leaves the four tries, the 20 points and the
 * record that later tests use.
 */
import { expect, test } from "vitest";
import { Dispatcher, ViewManager } from "#core";
import { ChatShareType, ModelManager, RedManager, SexType, serverTime, TimeLib } from "#game";
import { applyDuelScore, arenaRanking } from "../../../../../sandbox/features/SingleArena/scoresAndSeason";
import { GameClient } from "../../../../../sandbox/servers/testClient";
import { DAY, HOUR, playing } from "../../../../../tests/client";
import type { BattleParam } from "../Battle/BattleParam";

const client = playing("oneHour");
const model = () => ModelManager.ArenaModel;
const FIGHT_TIMEOUT = 120;

test("a won arena fight costs one try, improves the player's place, and pays arena points", async () => {
  await client.request("Player_ModifySex", { sex: SexType.Female });
  await client.command("Chapters", 32);
  await client.comeBack();
  await client.stopFighting();
  // Read after the change of sex and the return to the game, to be compared with the player's head
  // in the fight.
  const { url: ownAvatar } = client.find("MainUIView", "MainUIAvatar.avatar.heroCell.iconLoader");
  await client.open("ArenaMainView", { page: "SingleArenaView" });
  const { mySingleRank: before } = model();
  // Fixes the starting point: with five tries here, four at the end mean that the fight cost
  // exactly one.
  expect([model().getSingleArenaTimes(), before > 25]).toEqual([5, true]);
  const steps = () => client.find("SingleArenaView", "list_rank").getRows();
  // The steps may not be there as soon as the window is, so the test waits for the player's own.
  const own = await client.until(() => steps().find((step) => step.pageOf("selfCtrl") === "own"));
  expect([own.ui.txt_name.text, own.ui.txt_rank.text]).toEqual([
    ModelManager.PlayerModel.username,
    `${before}`,
  ]);
  await client.tap("SingleArenaView", "btn_go");
  // Rows are sorted by falling score, so this is the opponent with the fifth-highest score.
  await client.tap("ArenaSelectBattleView", "list_rank.4.btn_battle");
  await client.screen("SingleArenaFightView");
  Dispatcher.dispatchEvent("Close_Top_View"); // The back key must not close the fight.
  ViewManager.closeLastView();
  expect(ViewManager.isInBattleView()).toBe(true); // So that the notice of a boss about to wake doesn't interrupt the fight.
  // The outcome of some other fight, and a lost one. It must not end the duel on screen, which is
  // why the result below still has to be a victory.
  const another = {} as BattleParam;
  Dispatcher.dispatchEvent("battle_onAreanBattleWin", { win: false, rand: [], fight: another });
  const avatar = client.find("SingleArenaFightView", "frame.head_1.iconLoader").url;
  await client.until(() => client.visibleViews().includes("ArenaResultView"), "the result", FIGHT_TIMEOUT);
  await client.wait(1);
  expect(client.texts("ArenaResultView")).toContain("挑战成功");
  expect(avatar).toBe(ownAvatar);
  // A better place is a smaller number.
  expect(model().mySingleRank).toBeLessThan(before);
  expect([model().getSingleArenaTimes(), client.money("ArenaScore")]).toEqual([4, 20]);
  await client.tap("ArenaResultView", "btn_ok");
});

test("an arena fight can be watched again, which changes nothing", async () => {
  // The first test leaves this window open.
  await client.close("ArenaSelectBattleView");
  await client.tap("SingleArenaView", "btn_record");
  expect(client.text("SingleArenaRecordView", "win.list_record.0.txt_time")).toMatch(/刚刚|分钟前/);
  await client.tap("SingleArenaRecordView", "win.list_record.0.btn_replay");
  await client.screen("SingleArenaFightView");
  await client.until(() => !client.visibleViews().includes("SingleArenaFightView"), "its end", FIGHT_TIMEOUT);
  await client.wait(5);
  expect(client.visibleViews()).not.toContain("ArenaResultView");
  // The same tries and points as after the real fight: the replay neither cost nor paid anything.
  expect([model().getSingleArenaTimes(), client.money("ArenaScore")]).toEqual([4, 20]);
});

test("an arena fight that was shared in the chat can be watched from there", async () => {
  // The window of records is still open from the test before.
  await client.tap("SingleArenaRecordView", "win.list_record.0.btn_share");
  await client.tap("ChatView", "sheet.sendBtn");
  await client.wait(1);
  const { world2ChatArray } = ModelManager.ChatModel;
  const [share] = world2ChatArray.filter(
    ({ shareType }) => shareType === ChatShareType.CrossQualifyingBattle,
  );
  expect(share.exInfo?.[1].data).toBe(ModelManager.PlayerModel.username);
  // The message has just been sent, so it is in the last row of the chat.
  await client.tap(client.find("ChatView", "sheet.msgCom.list").getRows().at(-1)!.getChild("btn_item")!);
  await client.screen("SingleArenaFightView");
  await client.tap("SingleArenaFightView", "frame.btn_Exit");
  await client.close("SingleArenaRecordView");
});

test("the window for arena tickets offers only as many as the player can pay for, at rising prices", async () => {
  await client.setAmount("Diamond", 65);
  await client.open("SingleArenaBuyItemView");
  const count = () => client.text("SingleArenaBuyItemView", "txt_num");
  // Three taps would go past two if the diamonds didn't limit the number.
  for (let i = 0; i < 3; i++) await client.tap("SingleArenaBuyItemView", "btn_add");
  expect(count()).toBe("数量:2"); // 65 diamonds pay for one ticket at 20 and one at 40.
  await client.tap("SingleArenaBuyItemView", "btn_ok");
  await client.wait(1);
  // 65 less 20 and 40 leaves 5 diamonds, and the four tries left by the first fight become six.
  expect([client.money("Diamond"), model().singleBuyTimes, model().getSingleArenaTimes()]).toEqual([5, 2, 6]);
});

test("the number on the home screen's arena button rises with each ticket found", async () => {
  await client.goHome();
  const buttons = () => client.find("MainUIView", "MainUIMutual.list_showMutual").getRows();
  const shown = () => buttons().find(({ text }) => text === "擂台")?.ui.img_red.ui.txt_redNum.text;
  for (const _ticket of [1, 2]) {
    await client.give(55_008);
    // Compared after each ticket, so a number that changed only once would be noticed.
    expect(shown()).toBe(`${model().getSingleArenaTimes()}`);
  }
  await client.open("ArenaMainView", { page: "SingleArenaView" });
});

test("after buying a ticket in the arena's shop, the arena shows one more fight", async () => {
  await client.open("ArenaMainView", { page: "SingleArenaView" });
  const before = model().getSingleArenaTimes();
  await client.tap("SingleArenaView", "btn_shop");
  // The ticket arrives while the shop is open. The arena behind it has to take notice without
  // being opened again.
  await client.give(model().singleTicket);
  await client.close("ActivityLimitShopView");
  expect(client.text("SingleArenaView", "btn_go")).toContain(`还剩${before + 1}次`);
});

test("in the last half hour of an arena season the countdown is at zero, and the arena shows no red dot", async () => {
  const untilMonday = TimeLib.nextWeekBeginTime() - serverTime();
  // The arena closes half an hour before the season ends, so an hour before the new week about 30
  // minutes are left, and the countdown still shows minutes.
  await client.skip(untilMonday - HOUR);
  await client.wait(2);
  expect([client.text("SingleArenaView", "txt_time"), RedManager.getTips("V_SingleArena")]).toEqual([
    expect.stringContaining("分"),
    true,
  ]);
  await client.tap("SingleArenaView", "btn_go");
  const opponents = () => client.text("ArenaSelectBattleView", "list_rank");
  await client.until(() => opponents(), "opponents");
  const before = opponents();
  // Now the half hour before the new week begins. The countdown has run out although the week
  // hasn't.
  await client.skip(HOUR / 2);
  await client.wait(2);
  expect([client.text("SingleArenaView", "txt_time"), RedManager.getTips("V_SingleArena")]).toEqual([
    "--:--:--",
    false,
  ]);
  // Leads well into the new week, where fights are possible again and the red dot returns.
  await client.skip(DAY);
  await client.wait(2);
  expect(RedManager.getTips("V_SingleArena")).toBe(true);
  // A list that has stayed open shows the opponents of the new season.
  expect([opponents() === before, opponents() !== ""]).toEqual([false, true]);
  await client.close("ArenaSelectBattleView");
});

test("a player whose place is below the displayed part of the arena's ranking still finds their own row in it", async () => {
  await client.goHome();
  const serverId = ModelManager.LoginModel.getUnitServerId();
  // More accounts enter the same server, to make the ranking long enough for a place beyond its
  // displayed part.
  for (let account = 1; account <= 16; account++)
    await new GameClient(client.sandbox).enter(`everything${account}`, serverId);
  client.onServer((player) => {
    const last = () => arenaRanking(player.realm).at(-1)!.player;
    // Scores duels between the last player and this one until this one is last. `last` is a
    // function because the ranking changes with every duel.
    while (last() !== player) applyDuelScore(last(), player);
  });
  await client.open("ArenaMainView", { page: "SingleArenaView" });
  await client.wait(2);
  const { mySingleRank } = ModelManager.ArenaModel;
  expect(mySingleRank).toBeGreaterThan(50);
  // The player's own row is added below the displayed ones, so it is the last.
  const own = client.find("SingleArenaView", "list_rank").getRows().at(-1)!;
  expect([own.ui.txt_name.text, own.ui.txt_rank.text]).toEqual([
    ModelManager.PlayerModel.username,
    `${mySingleRank}`,
  ]);
});

test("after a tap on refresh, the old opponents don't come back before the new ones arrive", async () => {
  await client.tap("SingleArenaView", "btn_go");
  // Every answer now takes 800 milliseconds.
  client.sandbox.game.faults.set({ slow: 800 }, 3000);
  await client.tap("ArenaSelectBattleView", "btn_refresh");
  const isListSeen = () => client.isSeen("ArenaSelectBattleView", "list_rank");
  // The request goes out one second after the tap and is answered 0.8 seconds later, at about 1.8.
  // At 1.4 it is under way, which is when old opponents could wrongly show.
  await client.wait(1.4);
  expect(isListSeen()).toBe(false);
  await client.until(isListSeen, "the new opponents", 3);
  await client.close("ArenaSelectBattleView");
});
