/*
 * Plays the Dreamland boss event against the sandbox, from sign-up through court, fight and
 * settlement to rewards and ranking, and moves the clock to each phase instead of waiting for it.
 * The tests share one client and run in order, so several start where the one before stopped, for
 * example in the open fight, while others enter a new game first. The first fight lasts from 12:30
 * to 12:40, the evening's from 21:00 to 21:10, and the settlement follows shortly after.
 */
import { afterEach, expect, test, vi } from "vitest";
import { Dispatcher, ViewManager } from "#core";
import {
  ChatShareType,
  ChatTypeI,
  CopyType,
  DateUtil,
  DynamicConfigData,
  ModelManager,
  MoneyType,
  type ResEntry,
} from "#game";
import { LoginUtil } from "#login";
import { pushUntilReceived } from "#rules";
import { guildOf } from "../../../../../sandbox/features/Guild/guilds";
import { DAY, HOUR, MINUTE, playing } from "../../../../../tests/client";
import { FlyTextKind } from "../Battle/Const/enums";
import { battleSceneOf, FIGHT_TIMEOUT_SECONDS } from "../Battle/endFightForTests";
import { BossLevels } from "../Battle/sharedBossHealth";
import { skipToTimeOfDay } from "../OfferRewardBoss/testing";
import { enterBeforeOpening, enterWaitingRoom, fightDreamlandBoss, signUp } from "./testing";

const client = playing("everything");
const model = () => ModelManager.DreamlandBossModel;
const ENTRY = "DreamlandEnterView";

// Without this the mocked time of day would stay in place for the later tests, which depend on a
// moving clock.
afterEach(() => void vi.restoreAllMocks());

test("the Dreamland boss can be fought twice a day, and before each fight the entrance opens", () => {
  const at = (time: string) => {
    vi.spyOn(ModelManager.ServerTimeModel, "getTodaySeconds").mockReturnValue(DateUtil.getTimeSecByStr(time));
    return [model().getTimeState(), model().isFirst()];
  };
  // The state changes when the entrance opens at 12:27, when the fight begins at 12:30 and when it
  // ends at 12:40. isFirst turns false at 12:40, and true again at 21:10, because the next fight
  // is then the following day's first.
  expect(
    ["12:26:59", "12:27:00", "12:30:00", "12:39:59", "12:40:00", "21:00:00", "21:10:00"].map(at),
  ).toEqual([
    [1, true],
    [2, true],
    [3, true],
    [3, true],
    [4, false],
    [6, false],
    [7, true],
  ]);
});

test("a single hit can defeat several levels of the Dreamland boss, but the HP of the last level don't fall below 0", () => {
  const rows = DynamicConfigData.t_FactionLimitBoss;
  const last = Object.keys(rows).length;
  const boss = new BossLevels(rows, last - 2);
  // Clears two levels with 5 to spare, so the last level must begin with 5 HP missing.
  boss.take(rows[last - 2].healthValue + rows[last - 1].healthValue + 5);
  expect([boss.curBossLv, boss.bossHp]).toEqual([last, rows[last].healthValue - 5]);
  // This is 5 more than the last level has left, so the HP must stop at 0, not at -5.
  boss.take(rows[last].healthValue);
  expect([boss.curBossLv, boss.bossHp]).toEqual([last, 0]);
});

test("a player signs up for the Dreamland boss, waits in the court, and enters the fight automatically when it begins", async () => {
  await client.stopFighting();
  // Each tap of the sign-up is doubled; if the second one counted as a try to enter, the notice
  // checked below would appear.
  client.tapsTwice = true;
  await signUp(client);
  client.tapsTwice = false;
  expect(client.text()).not.toContain("活动尚未开始");
  await client.wait(0.5);
  await client.tap(ENTRY, "btnjoin");
  expect(client.text()).toContain("活动尚未开始");
  // Half a minute before the fight the entrance is open, so the button leads into the court, but
  // the court's own fight button must still refuse.
  await skipToTimeOfDay(client, 12 * HOUR + 29 * MINUTE + 30);
  expect(client.text(ENTRY, "btnjoin")).toBe("进入副本");
  await client.tap(ENTRY, "btnjoin");
  await client.wait(0.5);
  await client.tap(ENTRY, "btnjoin");
  expect(client.text()).toContain("已报名讨伐");
  const { ui } = await client.screen("DreamlandWaitView");
  await client.until(() => ui.layer.numChildren > 3, "the others");
  await client.tap("DreamlandWaitView", "btn_fight");
  expect(client.text()).toContain("活动尚未开始");
  await client.tap("DreamlandWaitView", "btn_back");
  expect(client.text()).toContain("确认退出吗");
  await client.until(() => client.isSeen("DreamlandFightView"), "the fight", 40);
  // The question whether to leave must have closed by itself.
  expect(client.text()).not.toContain("确认退出吗");
});

test("damage dealt by other members appears together with the player's next hit", async () => {
  const scene = await battleSceneOf(client, await client.screen("DreamlandFightView"));
  const { monsterQueue } = scene.battleUtil;
  await client.until(() => monsterQueue.getAllObj()[0]?.isInSight, "the boss", 10);
  const [boss] = monsterQueue.getAllObj();
  const shown = vi.spyOn(scene.flyTexts, "showHarm");
  const strike = (amount: string, attackerId: number) =>
    scene.onBattleHarmed(boss, { amount, attackerId, kind: FlyTextKind.Plain, isNotice: false });
  const { userid } = ModelManager.PlayerModel;
  // The loop runs without waiting, so no real hit can come between. The others' 100 and 30 are
  // held back until the player's 5, which then shows 100 + 30 + 5 = 135.
  for (const [amount, attackerId] of [
    ["1", userid],
    ["100", userid + 1],
    ["30", userid + 2],
    ["5", userid],
  ] as const)
    strike(amount, attackerId);
  // The first call is left out, because it may contain damage that others dealt before the loop.
  expect(shown.mock.calls.map(([, { amount }]) => amount).slice(1)).toEqual(["135"]);
});

test("when the player is defeated by the Dreamland boss, the others fight on; leaving reports the damage, and the player waits for the end", async () => {
  const fight = await client.screen("DreamlandFightView");
  const { battleUtil, playerleader } = await battleSceneOf(client, fight);
  await client.until(() => battleUtil.monsterQueue.getObjCount() > 0, "the boss", 10);
  await client.wait(4);
  expect(battleUtil.heroQueue.getObjCount()).toBeGreaterThan(3);
  playerleader?.onCrush();
  await client.wait(1);
  const [boss] = battleUtil.monsterQueue.getAllObj();
  // The boss still has a valid target and the battle hasn't ended, so the others must be fighting
  // on.
  expect([boss.liveTarget?.isValid, battleUtil.isGameEnd]).toEqual([true, false]);
  Dispatcher.dispatchEvent("Close_Top_View"); // The device's back key asks whether to leave, like `btn_back`.
  await client.tap("AlertView", "yesBtn");
  await client.screen(ENTRY);
  expect(client.text(ENTRY, "btnjoin")).toBe("等待结算");
  expect(model().myHurt).toBeGreaterThan(0);
});

test("at the end of the Dreamland fight its ranking and rewards are shown, and closing them leads back to the entrance", async () => {
  await skipToTimeOfDay(client, 12 * HOUR + 41 * MINUTE);
  await client.screen("DreamlandResultView");
  await client.tap("DreamlandResultView", "btn_ok");
  await client.wait(1);
  // The text means unranked: the damage reported on leaving must have earned a place.
  expect(client.text("DreamlandRankView", "own.txtrank")).not.toBe("未上榜");
  await client.close("DreamlandRankView");
  await client.screen(ENTRY);
  expect(client.text(ENTRY, "btnjoin")).toBe("报名讨伐");
});

test("a player who has fought until the end can take part in the next fight, too", async () => {
  await fightDreamlandBoss(client);
  // Five seconds before the end, so that the game lives through the end of the fight instead of
  // skipping it.
  await skipToTimeOfDay(client, 12 * HOUR + 39 * MINUTE + 55);
  await client.until(() => !client.visibleViews().includes("DreamlandFightView"), "the end", 30);
  // The rewards arrive after the fight has been settled.
  expect(client.text()).toContain("等待副本结算");
  await skipToTimeOfDay(client, 12 * HOUR + 42 * MINUTE);
  await client.goHome();
  await client.open(ENTRY);
  // Signs up for the evening's fight. Two minutes before it the button must offer the way in,
  // which shows that the earlier fight didn't block the sign-up.
  await client.tap(ENTRY, "btnjoin");
  await skipToTimeOfDay(client, 20 * HOUR + 58 * MINUTE);
  expect(client.text(ENTRY, "btnjoin")).toBe("进入副本");
});

test("at midnight the entrance to the Dreamland boss shows the first fight of the new day", async () => {
  await skipToTimeOfDay(client, DAY - 6);
  await client.goHome();
  await client.open(ENTRY);
  // The window is open when midnight passes, so it has to update itself.
  await client.wait(6);
  const { ServerTimeModel } = ModelManager;
  const [month, day] = ServerTimeModel.dateOf(ServerTimeModel.getServerTimeMS()).split(".");
  expect(client.text(ENTRY, "txttime")).toContain(`${month}月${day}日 12:27`);
});

test("a player whose device sleeps during the fight is paid for the damage dealt before, and isn't sent into the next fight's court", async () => {
  await client.enterNew("everything1");
  await client.stopFighting();
  await enterWaitingRoom(client, 5);
  await client.screen("DreamlandFightView");
  await client.wait(20);
  // A fight lasts ten minutes, so a sleep of 15 passes its end. The 20 seconds before it give the
  // player some damage to be paid for.
  await client.skip(15 * MINUTE);
  expect(client.text()).not.toContain("尚未报名");
  await client.wait(6);
  expect(client.text("DreamlandResultView")).toContain("参与");
  await client.goHome();
  await enterWaitingRoom(client, 150);
  // This time the player sleeps through the whole fight, and mustn't find the court open after
  // waking.
  await client.skip(20 * MINUTE);
  await client.wait(5);
  expect(client.visibleViews()).not.toContain("DreamlandWaitView");
});

test("a player who leaves the guild during the fight returns to the home screen, and the damage is reported", async () => {
  await fightDreamlandBoss(client);
  await client.wait(10);
  await client.request("Guild_LeaveGuild", {});
  // The offline income's window closes, too, and its toast stays for a moment.
  await client.wait(4);
  expect(client.visibleViews()).toEqual(["MainUIView"]);
  expect(model().myHurt).toBeGreaterThan(0);
});

test("a player who leaves the evening's Dreamland fight waits for its end, and can then sign up for the next day", async () => {
  await client.enterNew("everything2");
  await client.stopFighting();
  await skipToTimeOfDay(client, 20 * HOUR + 30 * MINUTE);
  await client.comeBack(1);
  await client.stopFighting();
  await client.open("GuildMainView");
  await client.open(ENTRY);
  await client.wait(1);
  await client.tap(ENTRY, "btnjoin");
  await client.until(() => model().applyStatus);
  await skipToTimeOfDay(client, 21 * HOUR + 10);
  await client.tap(ENTRY, "btnjoin");
  await client.screen("DreamlandFightView");
  await client.wait(12);
  // Slow answers leave time to open another screen before the reply to leaving the fight arrives.
  client.sandbox.setFaults({ slow: 800 });
  await client.tap("DreamlandFightView", "btn_back");
  await client.tap("AlertView", "yesBtn");
  await client.screen("GuildMainView");
  await client.open("MainUICopyView");
  await client.wait(3);
  client.sandbox.setFaults({ slow: 0 });
  // A player who has opened another screen isn't led back to the entrance.
  expect(client.visibleViews()).not.toContain(ENTRY);
  await client.goHome();
  await client.open(ENTRY);
  await skipToTimeOfDay(client, 21 * HOUR + 10 * MINUTE + 5);
  await client.wait(2);
  expect(client.text(ENTRY, "btnjoin")).toBe("等待结算");
  await skipToTimeOfDay(client, 21 * HOUR + 11 * MINUTE);
  await client.screen("DreamlandResultView");
  await client.tap("DreamlandResultView", "btn_ok");
  await client.wait(1);
  await client.close("DreamlandRankView");
  await client.screen(ENTRY);
  await client.tap(ENTRY, "btnjoin");
  await client.wait(1);
  expect(client.text(ENTRY, "btnjoin")).toBe("已报名");
});

test("a player who hasn't signed up is offered the next fight once the last one has been settled", async () => {
  await client.enterNew("everything3");
  await enterBeforeOpening(client);
  await client.open(ENTRY);
  // Read here, before the clock moves, so the check below sees the value from before the fight.
  const { bossLimitStatus } = model();
  // Two seconds into the fight the sign-up is closed, three seconds after its end the settlement
  // is still pending, and only after that can the player sign up again.
  await skipToTimeOfDay(client, 12 * HOUR + 30 * MINUTE + 2);
  await client.wait(1);
  expect(client.text(ENTRY, "btnjoin")).toBe("报名已截止");
  await skipToTimeOfDay(client, 12 * HOUR + 40 * MINUTE + 3);
  await client.wait(2);
  expect([bossLimitStatus, client.text(ENTRY, "btnjoin")]).toEqual([4, "等待结算"]);
  await skipToTimeOfDay(client, 12 * HOUR + 40 * MINUTE + 44);
  await client.wait(8);
  await client.tap(ENTRY, "btnjoin");
  await client.wait(1);
  expect(client.text(ENTRY, "btnjoin")).toBe("已报名");
});

test("a Dreamland fight's ranking that is still open after midnight keeps the name of that fight", async () => {
  await client.goHome();
  await skipToTimeOfDay(client, 22 * HOUR);
  // The view is given the fight's status when it opens, and must keep to it for the title after
  // the day has changed.
  const { ui } = await client.open("DreamlandRankView", { status: model().getTimeState() });
  const before = ui.txtdesc.text;
  await skipToTimeOfDay(client, MINUTE);
  // The changed level and the event give the view a reason to redraw; without them an unchanged
  // title would prove little.
  model().hardLv++;
  Dispatcher.dispatchEvent("Dreamland_updateInfo");
  expect(ui.txtdesc.text).toBe(before);
});

test("the ranking and the rewards of a Dreamland fight are also shown if those of the one before are still open", async () => {
  await client.goHome();
  // The second push arrives while the first one's windows are still open, so 22 has to replace 11.
  for (const amount of [11, 22]) {
    const joinReward: ResEntry[] = [{ type: 2, code: MoneyType.Gold, amount }];
    client.onServer((player) => player.push("Guild_GuildBossLimitKillReward", { joinReward }));
    await client.wait(3);
  }
  expect(client.text("DreamlandResultView")).toContain("22");
  // Wrapped in functions, so that the second ranking opens only after the first one's title has
  // been read.
  const [first, second] = [4, 7].map((status) => async () => {
    ViewManager.open("DreamlandRankView", { status });
    await client.wait(3);
    return client.text("DreamlandRankView", "txtdesc");
  });
  expect(await first()).not.toBe(await second());
});

test("rewards of a Dreamland fight that were lost with the connection are shown once, after the next login", async () => {
  await client.goHome();
  client.sandbox.game.freeze();
  const joinReward: ResEntry[] = [{ type: 2, code: MoneyType.Gold, amount: 33 }];
  // The connection is dead when the push is first sent, so it has to be repeated until the client
  // has received it. The second login below checks that it isn't repeated after that.
  client.onServer((player) => pushUntilReceived(player, "Guild_GuildBossLimitKillReward", { joinReward }));
  await client.comeBack();
  await client.wait(5);
  expect(client.text("DreamlandResultView")).toContain("33");
  await client.goHome();
  await client.comeBack();
  await client.wait(5);
  expect(client.isSeen("DreamlandResultView")).toBe(false);
});

test("a guild's leader who has written in the chat also reads there that the entrance is open", async () => {
  client.onServer((player) => {
    guildOf(player)!.leaderId = player.id;
  });
  await enterBeforeOpening(client);
  const { ChatModel, LoginModel, PlayerModel } = ModelManager;
  ChatModel.sendMsg(PlayerModel.userid, ChatTypeI.Guild, "大家好", LoginModel.getUnitServerId());
  // Lies between the opening of the entrance at 12:27 and the fight at 12:30; by then the notice
  // must have been posted exactly once.
  await skipToTimeOfDay(client, 12 * HOUR + 29 * MINUTE);
  const notices = ChatModel.guildChatArray.filter(
    ({ shareType }) => shareType === ChatShareType.GBLimitForeShow,
  );
  expect(notices).toHaveLength(1);
});

test("a player whose connection is lost during the Dreamland fight can log in again and fight on", async () => {
  await fightDreamlandBoss(client);
  LoginUtil.backToLogin();
  await client.comeBack();
  // Asks the server itself: the sign-up must have outlived the new login, and isJoin must not be
  // set.
  const { applyStatus, isJoin } = await client.request("Guild_GetBossLimitInfo", {});
  expect([applyStatus, isJoin]).toEqual([true, false]);
});

test("if the Dreamland fight begins during a team's fight, the player enters it after that fight's result", async () => {
  await client.enterNew("everything");
  await client.stopFighting();
  await enterWaitingRoom(client, 12);
  const { CopyModel, TeamCopyModel } = ModelManager;
  TeamCopyModel.openRoom(CopyModel.getNextLevel(CopyType.TeamTD));
  await client.screen("TeamReadyView");
  await client.request("Team_AddRobot", {});
  await client.tap("TeamReadyView", "actions.btn_battle");
  await client.screen("TeamCopyFightView");
  // Shows that the boss fight has begun in the background. The two seconds after it give a wrong
  // switch of screens time to happen.
  await client.until(() => model().secondsLeft > 0, "the Dreamland fight to begin", 15);
  await client.wait(2);
  expect(client.visibleViews()).toContain("TeamCopyFightView");
  expect(client.visibleViews()).not.toContain("DreamlandFightView");
  await client.until(() => client.isSeen("TeamCopySucessView"), "the victory", FIGHT_TIMEOUT_SECONDS);
  await client.tap("TeamCopySucessView", "btn_ok");
  // Closing the team fight's result is what finally lets the player into the boss fight.
  await client.screen("DreamlandFightView");
});
