/*
 * Plays the boss valleys through the client's windows against a sandbox server, which the tests
 * also change directly through `onServer`, for instance to wake or defeat a boss. The tests go on
 * with one client, so progress, settings and the clock carry over; a test that needs a known start
 * calls `goHome` or `enterNew`, and one that turns on the auto-fight turns it off again. What
 * takes time, such as loading or walking, is awaited with `until`, while fixed waits give unwanted
 * things the time to happen.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { ViewManager } from "#core";
import {
  ActivityType,
  AppearanceType,
  ChatTypeI,
  DynamicConfigData,
  FightAttrType,
  ModelManager,
  PrivilegeCardType,
  RedManager,
} from "#game";
import { host, setHost } from "#host";
import { SECOND_MS } from "#rules";
import { befriend } from "../../../../../sandbox/features/Friend/friendship";
import { bossLifeOf, defeatBoss, wakeBoss } from "../../../../../sandbox/features/SceneBoss/bossLives";
import { bosses, VALLEY_MAP, valleys } from "../../../../../sandbox/features/SceneBoss/valleys";
import { GameClient } from "../../../../../sandbox/servers/testClient";
import { HOUR, MINUTE, playing } from "../../../../../tests/client";
import { recordEvents } from "../../../../../tests/recordEvents";
import { stage } from "../../../../main/stage";
import { buyWithCoupons } from "../Recharge/testing";
import type { ScenePlayer } from "./SceneBossSceneModel";
import { openBossFight, sceneBossModel, unlockSceneBoss, walkToBoss } from "./testing";
import type { SceneBossPlayerView } from "./Views/Scene/SceneBossPlayerView";
import type { SceneBossBattleView } from "./Views/SceneBossBattleView";

const client = playing("oneHour");

/** Boss ids, made of the valley's number and the boss's. */
const [RAM, BEAR] = [11, 14];

test("a boss valley opens with a red dot, and is full of people who walk about", async () => {
  await unlockSceneBoss(client);
  expect(RedManager.getTips("M_COPY_10")).toBe(true);
  await client.open("SceneBossMainView");
  expect(client.text("SceneBossMainView", "com3.txt_name")).toBe("拦路熊");
  await client.tap("SceneBossMainView", "com1.btnGoto");
  const map = await client.screen("SceneBossPlayerView");
  await client.until(() => map.selfPlayer, "the player to arrive");
  expect(map.players.size).toBeGreaterThan(20);
  await client.tap("SceneBossPlayerView", "com3.imgTip2");
  expect(client.text()).toContain("同服的侠客在场越多");
  // All positions in one string, so that a single person who walks is enough to change it.
  const placesOf = () => [...map.players.values()].map(({ place: { x, y } }) => `${x} ${y}`).join();
  const before = placesOf();
  await client.wait(12);
  expect(placesOf()).not.toBe(before);
});

test("a player who enters a boss valley for one of its bosses walks there, and the back key leaves the valley", async () => {
  const map = await walkToBoss(client, BEAR);
  const [x, y] = DynamicConfigData.t_SceneBossInfo[BEAR].pos;
  const { place } = map.selfPlayer!;
  // The player stops near the boss and not on its exact position, hence the tolerance of 150.
  expect(Math.hypot(place.x - x, place.y - y)).toBeLessThan(150);
  await client.tap("SceneBossPlayerView", "com3.btnBossInfo");
  await client.screen("SceneBossInfo2View");
  await client.close("SceneBossInfo2View");
  ViewManager.closeTopView();
  await client.until(() => !ViewManager.isOpenView("SceneBossPlayerView"));
  await client.wait(3);
  // The scene id is -1 when the player is in no valley. Closing the map isn't enough; the model
  // must have left too.
  expect(sceneBossModel().sceneModel.enterSceneId).toBe(-1);
});

test("after a tap on a boss itself the player stops in front of it, even when coming from behind", async () => {
  const map = await walkToBoss(client, BEAR);
  const boss = map.bosses.find(({ bossInfo }) => bossInfo.bossIndex === BEAR)!;
  const [x, y] = boss.bossInfo.pos;
  // A point 220 beyond the boss, far enough for it to lose its selection. Otherwise the later wait
  // for `selectBossId` would succeed without any walk.
  map.walk?.clickToMove({ x, y: y + 220 });
  await client.until(() => map.selectBossId !== BEAR, "the player to be behind it");
  await client.until(() => !map.walk?.speed, "the end of the way");
  // The point lies 120 above the origin of the boss's view, so the tap meets the figure itself and
  // not the ground.
  const { x: left, y: top } = boss.view.localToGlobal(0, -120);
  await client.tapAt({ x: left, y: top });
  await client.until(() => map.selectBossId === BEAR, "the player to stand before it");
  await client.goHome();
});

test("damage to a boss counts, but only the server decides when it is defeated; the drum's bonus survives a level-up, and the boss's defeat pays", async () => {
  const fight: SceneBossBattleView = await openBossFight(client, RAM);
  await client.until(() => fight.battleObj?.playerleader, "the player's figure");
  await client.until(() => (sceneBossModel().battleModel.curHurt ?? 0) > 0, "the first blow", 30);
  await client.until(() => client.text("SceneBossBattleView", "com2.lblMyRank").startsWith("第"), "a rank");
  // Read from the fighting figure and not from the model, because the bonus has to reach the fight
  // that is already going on.
  const bonusOf = () => Number(fight.battleObj!.playerleader!.getAttr(FightAttrType.hurtAdd));
  const plain = bonusOf();
  await client.tap("SceneBossBattleView", "com3.btnGuwu");
  await client.tap("SceneBossInspireView", "btnInspire");
  await client.until(() => sceneBossModel().battleModel.inspireNum === 1);
  expect(bonusOf() - plain).toBe(500);
  await client.close("SceneBossInspireView");
  await client.command("RoleLevel", 130);
  await client.wait(1);
  // The new level may raise the attribute by itself, so this is a lower bound: the 500 from the
  // drum must still be in it.
  expect(bonusOf()).toBeGreaterThanOrEqual(plain + 500);

  const boss = fight.battleObj!.battleUtil.monsterQueue.getAllObj()[0];
  // Passed as a string because a number can't hold so many digits exactly. However large the blow,
  // the client must leave the boss some life until the server reports its defeat.
  boss.loseHp("99999999999999999999");
  expect(boss.getHp()).not.toBe("0");

  await client.tap("SceneBossBattleView", "com3.btnChallengePlayer");
  const second = "board.lstChallengeList.1";
  const shown = client.text("SceneBossChallengeListView", `${second}.lblPlayerName`);
  await client.tap("SceneBossChallengeListView", `${second}.btnChallenge`);
  const { players } = (await client.screen("SceneBossPlunderView"))._args;
  expect(shown).toContain(players[2].miniPlayer.name);

  // Gives the boss time to fall on the server while the duel is still open. The win window must
  // then replace the duel, and the fight behind it must close as well.
  await client.skip(6 * 60);
  const win = await client.screen("SceneBossWinView");
  expect(ViewManager.isOpenView("SceneBossPlunderView")).toBe(false);
  expect(win._args.rank).toBeGreaterThan(0);
  await client.until(() => !ViewManager.isOpenView("SceneBossBattleView"), "the fight to close");
  expect(sceneBossModel().getCurRewardRaiseInfo(3).leaving).toBe(2);
  await client.close("SceneBossWinView");
});

test("with the privilege card the auto-fight starts by itself, ends when the player leaves, and can start again", async () => {
  await client.goHome();
  await buyWithCoupons(client, ActivityType.Privilege, PrivilegeCardType.k_SceneBoss);
  // Each entry has a boss id as its key and its waking time in seconds as its value. A value of 0
  // stands for a boss that is awake, which is what the search below looks for.
  const { rebornTimes = [] } = await client.request("SceneBoss_GetRebornTimes", { sceneId: 1 });
  // Chosen before the boss is followed, so that following one that is awake is enough to start the
  // fight.
  sceneBossModel().chooseAutoFight(true);
  sceneBossModel().concernBoss(1, rebornTimes.find(({ value }) => !value)!.key);
  await client.screen("ConcertAlertView");
  await client.wait(0.5);
  await client.tapAt({ x: 360, y: 200 });
  expect(client.isSeen("ConcertAlertView")).toBe(false);
  const fighting = () => client.until(() => client.isSeen("SceneBossBattleView"), "the fight", 30);
  await fighting();
  await client.tap("SceneBossBattleView", "com3.btnExitBattle");
  await client.tap("AlertView", "yesBtn");
  await client.wait(1);
  // Leaving ends the current auto-fight but not the player's choice of it. That is why
  // `triggerAutoFight` below can start another without a new call of `chooseAutoFight`.
  expect(sceneBossModel().autoFighting).toBe(false);
  await client.goHome();
  sceneBossModel().triggerAutoFight();
  await fighting();
  // The client is used by the following tests too, and a setting left on could pull them into a
  // fight.
  sceneBossModel().chooseAutoFight(false);
});

test("the auto-fight starts when a followed boss wakes, even while the power-saving screen is open", async () => {
  const { rebornTimes = [] } = await client.request("SceneBoss_GetRebornTimes", { sceneId: 1 });
  const bossIndex = rebornTimes.find(({ value }) => !value)!.key;
  await client.request("SceneBoss_Follow", { sceneId: 1, bossIndex });
  await client.goHome();
  sceneBossModel().chooseAutoFight(true);
  await client.open("PowerSavingView");
  const sendNotice = (rebornNow: boolean) =>
    client.onServer((player) => player.push("SceneBoss_RebornFollow", { sceneId: 1, bossIndex, rebornNow }));
  // The first notice says that the boss will wake soon and opens the small window. The second,
  // with `rebornNow`, says that it is awake and must start the fight.
  sendNotice(false);
  await client.screen("SceneBossFuncView");
  sendNotice(true);
  await client.wait(30);
  sceneBossModel().chooseAutoFight(false);
  // The notice has to be gone and a battle view registered, although nobody has closed the
  // power-saving screen.
  expect(client.isSeen("SceneBossFuncView")).toBe(false);
  expect(sceneBossModel().battleModel.battleView).toBeTruthy();
});

test("a boss's notice says when it wakes, and doesn't interrupt an open chat", async () => {
  await client.goHome();
  const sendNotice = (rebornNow: boolean, bossIndex = RAM) =>
    client.onServer((player) => player.push("SceneBoss_RebornFollow", { sceneId: 1, bossIndex, rebornNow }));
  const bossOf = (id: number) => bosses.find(({ index }) => index === id)!;
  // Both bosses start awake, so that the window can change from announcing them to inviting the
  // player.
  client.onServer((player) => {
    for (const id of [RAM, BEAR]) wakeBoss(player, bossOf(id));
  });
  sendNotice(false);
  await client.screen("SceneBossFuncView");
  expect(client.text("SceneBossFuncView")).toContain("一分钟内复活");
  await client.skip(MINUTE);
  expect(client.text("SceneBossFuncView")).toContain("等你来挑战");
  // The open window first announces the next boss, and later says that this boss has fallen.
  sendNotice(false, BEAR);
  await client.wait(0.5);
  expect(client.text("SceneBossFuncView")).toContain("拦路熊 一分钟内复活");
  client.onServer((player) => {
    const now = player.now();
    // Rewrites the boss's life on the server as if it had fallen this moment and would sleep for
    // an hour. No fight and no push is involved, so the window has to find it out by itself.
    Object.assign(bossLifeOf(player, bossOf(BEAR)), { fell: now, wakes: now + SECOND_MS * HOUR });
  });
  await client.skip(MINUTE);
  await client.wait(16);
  expect(client.text("SceneBossFuncView")).toContain("已被击败");
  await client.goHome();
  sceneBossModel().chooseAutoFight(true);
  await client.open("ChatView");
  await client.type("ChatView", "sheet.msgInput", "写到一半");
  sendNotice(false);
  await client.wait(0.5);
  expect(client.text()).toContain("撞云羊一分钟内复活");
  // With the auto-fight chosen this would normally lead to the fight at once. The half-written
  // message has to survive it.
  sendNotice(true);
  await client.wait(3);
  expect(client.text("ChatView", "sheet.msgInput")).toContain("写到一半");
  // Replaced by an empty function, so that the test can count the calls without really entering a
  // fight. The postponed start is due when the chat closes, and it must come once.
  const runs = vi.spyOn(sceneBossModel(), "directToFight").mockImplementation(() => {});
  await client.close("ChatView");
  await client.wait(2);
  expect(runs).toHaveBeenCalledOnce();
  runs.mockRestore();
  // The replaced `directToFight` led to no fight whose end could clear this flag, so it is reset
  // by hand for the tests that follow.
  Object.assign(sceneBossModel(), { autoFighting: false });
  sceneBossModel().chooseAutoFight(false);
});

test("after the player's defeat the other players' figures fight on until the last one falls", async () => {
  const { rebornTimes = [] } = await client.request("SceneBoss_GetRebornTimes", { sceneId: 1 });
  const fight = await openBossFight(client, rebornTimes.find(({ value }) => !value)?.key);
  const { heroQueue } = (await client.until(() => fight.battleObj, "the fight")).battleUtil;
  await client.until(() => heroQueue.getObjCount() > 3, "the heroes");
  // Finds the player's own hero, the one fighter in the queue who isn't a guest, and defeats it
  // directly instead of waiting for the boss to do so.
  heroQueue
    .getAllObj()
    .find(({ isGuest }) => !isGuest)
    ?.onCrush();
  await client.wait(2);
  // Taken after the player's hero has fallen, so any further damage must come from the companions.
  const dealt = sceneBossModel().battleModel.curHurt ?? 0;
  await client.until(() => (sceneBossModel().battleModel.curHurt ?? 0) > dealt, "the companions' blows", 12);
  // One companion is kept back while the others fall, so that the end of the fight depends on this
  // one alone.
  const [last, ...others] = heroQueue.getAllObj();
  for (const guest of others) guest.onCrush();
  // The fight ends when the last fighter of the player's side is gone, even if that one leaves without being defeated.
  fight.handlePlayerState(sceneBossModel().sceneModel.enterPlayerInfos.get(last.entityId)!, 0);
  await client.screen("SceneBossLoseView");
  await client.until(() => !ViewManager.isOpenView("SceneBossLoseView"), "the window to close itself", 12);
  await client.until(() => !ViewManager.isOpenView("SceneBossBattleView"), "the fight to close");
  await client.until(() => !sceneBossModel().battleModel.battleView, "the fight to be over");
});

test("a player who closes a boss valley's map before the server replies isn't left in the valley", async () => {
  await client.goHome();
  // Asks to enter without opening the map, which leaves the client where a player is who closed
  // the map before the reply.
  sceneBossModel().sceneModel.requestEnterScene({ sceneId: 1, pos: { x: 700, y: -1200 } });
  await client.wait(1);
  const steps = recordEvents("SceneBoss_SyncPos", ({ playerId }) => playerId);
  await client.wait(15);
  // The server sends positions to those who are in a valley. Silence for 15 seconds means that the
  // player has been taken out again.
  expect(steps).toEqual([]);
});

test("the player still enters a boss valley if the request was lost with the connection, and stays there after the next loss", async () => {
  await client.goHome();
  // Frozen before the map opens, so the request to enter gets no answer. The client has to notice
  // the loss, connect again and repeat the request, which is why the wait below may take up to 40
  // seconds.
  client.sandbox.game.freeze();
  const map = await client.open("SceneBossPlayerView", [3, 1]);
  await client.until(() => map.selfPlayer && map.bosses.length > 0, "the player to arrive", 40);
  client.sandbox.game.disconnectAll();
  await client.wait(8);
  const steps = recordEvents("SceneBoss_SyncPos", ({ playerId }) => playerId);
  await client.wait(15);
  // The counterpart of the test above: here positions must keep coming, because the map is open
  // and the player has to be put back into the valley after the second loss.
  expect(steps.length).toBeGreaterThan(0);
});

test("two players see each other walk in a boss valley, and the player sees the friend chat, fight and leave", async () => {
  await client.goHome();
  // A second player without any windows, who acts by sending requests. It enters on the same
  // server as the first, so that the two can meet.
  const friend = new GameClient(client.sandbox);
  await friend.enter("everything2", ModelManager.LoginModel.getUnitServerId());
  const map = await client.open("SceneBossPlayerView", [3, 1]);
  await client.until(() => map.selfPlayer, "the player to arrive");
  await friend.request("SceneBoss_EnterScene", { sceneId: 1, pos: { x: 600, y: -1300 } });
  // The friend is recognised by the exact spot at which it entered, since the valley is full of
  // other people.
  const theirs = await client.until(
    () =>
      [...map.players.values()].find(
        ({ playerInfo }) => playerInfo.pos.x === 600 && playerInfo.pos.y === -1300,
      ),
    "the friend to arrive",
  );
  await friend.request("SceneBoss_Move", { pos: { x: 900, y: -1300 } });
  await client.until(() => theirs.place.x > 890, "the friend to walk");
  await friend.request("Chat_SendMessage", { chatType: 32, content: "这边", shareType: 9 });
  await client.until(() => theirs.view.pageOf("chat") === "speaks", "the friend's chat line");

  await map.walk?.clickToMove({ x: 850, y: -1350 });
  await client.wait(2);
  // The player's position as the friend was last told it, so the checks below cover the whole way
  // through the server.
  const mine = () =>
    friend.pushes.findLast(
      ({ name, body }) => name === "SceneBoss_SyncPos" && body.playerId === ModelManager.PlayerModel.userid,
    )?.body.pos;
  expect(mine()).toEqual({ x: 850, y: -1350 });
  await client.drag(map.ui.touchLayer, { x: 100, y: 0 });
  await client.wait(1);
  // After a drag there is no target to compare with, so the last position sent must equal the
  // place where the figure stands.
  expect(mine()).toEqual(map.selfPlayer!.place);

  const times = await friend.request("SceneBoss_GetRebornTimes", { sceneId: 1 });
  // Replies to a `GameClient` carry their data in `body`, unlike those of `client.request`.
  const awake = times?.body.rebornTimes.find(({ value }: { value: number }) => !value).key;
  await friend.request("SceneBoss_StartFight", { bossIndex: awake });
  await client.until(() => theirs.bossID === awake, "the friend to fight");
  await friend.request("SceneBoss_LeaveScene", {});
  await client.until(() => !map.players.has(theirs.playerInfo.playerId), "the friend to go");
});

test("a player who takes off the worn chat bubble speaks in a plain one again", async () => {
  await client.goHome();
  const map = await client.open("SceneBossPlayerView", [3, 1]);
  const player = await client.until(() => map.selfPlayer, "the player to arrive");
  const { bubble } = player.ui;
  const { imgChat } = bubble.ui;
  const worn = { type: AppearanceType.Bubble, useId: 3, level: 1 };
  const say = (useAppearance: ScenePlayer["miniPlayer"]["useAppearance"]) =>
    player.onChat({
      chatType: ChatTypeI.SceneBoss,
      content: "这边",
      fromPlayer: { playerId: 0, serverId: 0, name: "", useAppearance },
    });
  // A line without any appearance gives the plain picture, with which the later ones are compared.
  say({});
  const plain = imgChat.url;
  say({ [AppearanceType.Bubble]: worn });
  expect(imgChat.url).not.toBe(plain);
  say({});
  // Position and width are checked along with the picture, since leftovers of the worn bubble
  // there would misplace the plain one.
  expect([imgChat.url, imgChat.x, imgChat.width]).toEqual([plain, 0, bubble.width]);
});

test("a player who walks to a boss stops beside a friend who is already there, not at the same spot", async () => {
  // The first walk finds out where the player comes to a stop. The friend is then put on exactly
  // this spot, and the second walk must end more than 20 away from it.
  const { place } = (await walkToBoss(client)).selfPlayer!;
  await client.goHome();
  const friend = new GameClient(client.sandbox);
  await friend.enter("everything3", ModelManager.LoginModel.getUnitServerId());
  await friend.request("SceneBoss_EnterScene", { sceneId: 1, pos: place });
  const map = await walkToBoss(client);
  await client.until(() => !map.walk?.speed, "the end of the way");
  const own = map.selfPlayer!.place;
  expect(Math.hypot(own.x - place.x, own.y - place.y)).toBeGreaterThan(20);
  await friend.request("SceneBoss_LeaveScene", {});
});

/**
 * Logs another player in and puts them into the valley that the map shows. Returns the connection
 * for further requests, the figure on the map and the player's record on the server. Waiting for
 * the figure ensures that the map has handled the arrival.
 */
async function meet(map: SceneBossPlayerView, account: string, serverId: number) {
  const guest = await new GameClient(client.sandbox).enter(account, serverId);
  const { playerId } = guest.last("Login_PlayerData").baseData;
  await guest.request("SceneBoss_EnterScene", { sceneId: map.sceneId, pos: { x: 300, y: -300 } });
  const figure = await client.until(() => map.players.get(playerId), "the guest");
  return { guest, figure, player: client.sandbox.game.world.player(playerId)! };
}

test("in a crowded boss valley a friend is drawn instead of a stranger, who appears again when the friend leaves", async () => {
  await client.goHome();
  const map = await client.open("SceneBossPlayerView", [3, 1]);
  await client.until(() => map.selfPlayer, "the player to arrive");
  // Fills the map with made-up people, without the server, until 40 are there. Their ids start at
  // a million to keep them apart from real players. This is more than the map draws, so the guest
  // who arrives next stays hidden.
  for (let playerId = 1e6; map.players.size < 40; playerId++)
    map.handlePlayerEnter({ playerId, miniPlayer: { playerId }, pos: { x: 500, y: -900 } });
  const drawn = () => [...map.players.values()].filter(({ view }) => view.visible);
  const strangers = drawn();
  const server = ModelManager.LoginModel.getUnitServerId();
  const { guest, figure, player } = await meet(map, "everything3", server);
  expect(figure.view.visible).toBe(false);
  // The guest becomes a friend on the server while in the valley, then leaves and enters again, so
  // the map meets them anew as a friend.
  client.onServer((own) => befriend(own, player));
  const leave = async () => {
    await guest.request("SceneBoss_LeaveScene", {});
    await client.until(() => !map.players.has(player.id), "the guest to go");
  };
  await leave();
  await guest.request("SceneBoss_EnterScene", { sceneId: 1, pos: { x: 300, y: -300 } });
  const friend = await client.until(() => map.players.get(player.id), "the friend");
  // The number of figures drawn is unchanged, so the friend has taken a stranger's place and
  // wasn't simply added.
  expect([friend.view.visible, drawn().length]).toEqual([true, strangers.length]);
  await leave();
  expect(drawn()).toEqual(strangers);
});

test("a player who leaves a boss valley and returns at once sees its name, and no old chat lines", async () => {
  await client.goHome();
  const enter = () => client.open("SceneBossPlayerView", [3, 1]);
  const strip = () => client.text("SceneBossPlayerView", "chat");
  await enter();
  await client.until(() => strip().includes("斜阳谷"), "a chat line");
  const before = strip();
  // Replies are held back for 800 milliseconds, so at the check 0.6 seconds after the return the
  // valley's data can't have come yet.
  client.sandbox.setFaults({ slow: 800 }, 5000);
  await client.goHome();
  await enter();
  await client.wait(0.6);
  const onTheWay = strip();
  // Until the reply comes, the strip must show neither the bare letters "SB" nor the lines from
  // the last visit.
  expect([onTheWay.includes("SB"), onTheWay === before]).toEqual([false, false]);
  await client.until(() => strip().includes("斜阳谷"), "the valley's chat lines");
});

test("in a boss valley the first finger steers the player, up to the foot of the mountains, whatever other fingers do", async () => {
  await client.goHome();
  const map = await client.open("SceneBossPlayerView", [3, 1]);
  const own = await client.until(() => map.selfPlayer, "the player to arrive");
  const { x } = own.place;
  // Finger 901 steers first and is moved straight along the y axis. Finger 902 then pulls to the
  // side and lets go, and neither may change the direction.
  stage.touches.begin(901, 360, 600);
  stage.touches.move(901, 360, 700);
  await client.wait(0.3);
  stage.touches.begin(902, 500, 600);
  stage.touches.move(902, 400, 500);
  await client.wait(0.3);
  stage.touches.end(902, 400, 500);
  await client.wait(6);
  // An unchanged x shows that the second finger had no influence. The checks on y show that the
  // way ended within 100 beyond the horizon line; y is negative on this map.
  expect(own.place).toEqual({ x: expect.closeTo(x), y: expect.any(Number) });
  expect(own.place.y).toBeGreaterThan(-VALLEY_MAP.horizon - 100);
  expect(own.place.y).toBeLessThan(-VALLEY_MAP.horizon);
  stage.touches.end(901, 360, 700);
  await client.wait(0.3);
  expect(own.state).toBe("stand");
});

test("the dungeon page shows the bosses' current state, however long ago it was last open", async () => {
  const isAsleep = (boss: number) => sceneBossModel().getBossStatus(1, boss).resurrectionTime > 0;
  // The first round looks at the page right away. The second comes after five hours, when the
  // state the client remembers is out of date.
  for (const hours of [0, 5]) {
    await client.goHome();
    await client.skip(hours * HOUR);
    await client.open("MainUICopyView");
    await client.wait(0.5);
    const { rebornTimes = [] } = await client.request("SceneBoss_GetRebornTimes", { sceneId: 1 });
    const now = ModelManager.ServerTimeModel.getServerTimeMS();
    // The server gives seconds and the clock milliseconds. Both sides are lists in the same order,
    // so a failure shows which boss differs.
    expect(rebornTimes.map(({ key }) => isAsleep(key))).toEqual(
      rebornTimes.map(({ value }) => value * SECOND_MS > now),
    );
  }
});

test("a boss valley that a chapter unlocks can be chosen at once, without opening the list of valleys again", async () => {
  await client.enterNew("oneHour");
  const { from } = valleys[1];
  // Brings the player to the chapter named by the second valley's `from`, at which that valley is
  // still locked. One chapter more opens it.
  await unlockSceneBoss(client, from);
  await client.open("SceneBossMainView");
  // Looks the row up again at each call, in the window that stays open throughout.
  const secondValley = () => client.find("SceneBossMainView", "com4.lstLevel").getItem(1)?.pageOf("lock");
  expect(secondValley()).toBe("locked");
  ModelManager.ChapterModel.setProgress({ id: from + 1, maxId: from + 1 });
  expect(secondValley()).toBe("open");
});

test("a sleeping boss doesn't wake on the map before it can be challenged", async () => {
  const now = () => ModelManager.ServerTimeModel.getServerTimeMS();
  const isAsleep = () => sceneBossModel().getBossStatus(1, RAM).resurrectionTime > 0;
  // Avoids the edges of a second. At 5.4 seconds the rounded-up waking time is 6, so the boss is
  // still asleep, and one second later, at 6.4, it must be awake. Exactly at 5.0 it would be due
  // already.
  await client.until(() => now() % SECOND_MS > 100 && now() % SECOND_MS < 800, "the middle of a second");
  sceneBossModel().rebornTime.set(1, new Map([[RAM, Math.ceil(now() / SECOND_MS)]]));
  expect(isAsleep()).toBe(true);
  await client.wait(1);
  expect(isAsleep()).toBe(false);
});

test("members of another server's guild with the same id don't count as guild mates", async () => {
  await client.enterNew("everything");
  await client.stopFighting();
  const map = await client.open("SceneBossPlayerView", [3, 1]);
  const own = await client.until(() => map.selfPlayer, "the player to arrive");
  const before = map.sameGuildCount;
  // Any server other than the player's own will do: 5 if that is server 1, and otherwise 1.
  const elsewhere = ModelManager.LoginModel.getUnitServerId() === 1 ? 5 : 1;
  const { figure } = await meet(map, "everything4", elsewhere);
  // Makes sure that the case is the intended one: the two guild ids are equal although the servers
  // differ.
  expect(figure.playerInfo.miniPlayer.guildId).toBe(own.playerInfo.miniPlayer.guildId);
  // The count has to be above 0 as well, or an unchanged number would prove nothing.
  expect([before > 0, map.sameGuildCount]).toEqual([true, before]);
});

test("damage to a valley boss that was lost with the connection counts with the next report", async () => {
  await client.enterNew("oneHour");
  await unlockSceneBoss(client);
  const fight: SceneBossBattleView = await openBossFight(client, RAM);
  const counted = () => sceneBossModel().battleModel.curHurt ?? 0;
  await client.until(() => counted() > 0, "the first blow", 30);
  await client.wait(1);
  const before = counted();
  // The spy lets the calls through, so the fight goes on as usual while the damage dealt during
  // the outage is recorded.
  const damageCalls = vi.spyOn(fight.paramObj!, "onBossSubHp");
  client.sandbox.game.freeze();
  await client.wait(14);
  // The third argument of each call is the damage. It is turned into a number before adding, since
  // strings would be joined together.
  const dealt = damageCalls.mock.calls.reduce((sum, [, , damage]) => sum + Number(damage), 0);
  expect(dealt).toBeGreaterThan(0);
  // A tenth is allowed for, since the latest blows may not have been reported yet when the count
  // is read.
  expect((counted() - before) / dealt).toBeGreaterThan(0.9);
});

test("two quick taps on the drum pay once, also on a slow connection", async () => {
  const inspireCount = () => sceneBossModel().battleModel.inspireNum;
  await client.setAmount("Diamond", 100);
  await openBossFight(client, BEAR);
  await client.tap("SceneBossBattleView", "com3.btnGuwu");
  // Two rounds of two taps each, without a pause between the taps. One payment per round makes two
  // drum bonuses, and the diamonds go from 100 to 80, which is 10 for each.
  for (const slow of [0, 800]) {
    client.sandbox.setFaults({ slow });
    for (const _tap of [1, 2]) await client.tap("SceneBossInspireView", "btnInspire");
    await client.wait(3);
  }
  client.sandbox.setFaults({ slow: 0 });
  expect([inspireCount(), client.money("Diamond")]).toEqual([2, 80]);
});

test("a patch script can show the first followed boss that is awake", async () => {
  await client.goHome();
  client.onServer((player) => wakeBoss(player, bosses.find(({ index }) => index === RAM)!));
  await client.request("SceneBoss_Follow", { sceneId: 1, bossIndex: RAM });
  sceneBossModel().triggerConcernTip(true);
  await client.screen("SceneBossFuncView");
});

test("the name of a sleeping boss stays above its waking time when a panel would cover them", async () => {
  await client.goHome();
  client.onServer((player) => {
    const now = player.now();
    const life = bossLifeOf(player, bosses.find(({ index }) => index === RAM)!);
    // Puts the boss to sleep for an hour, so that the waking time is still shown when the labels
    // are measured.
    Object.assign(life, { fell: now, wakes: now + SECOND_MS * HOUR });
  });
  const map = await client.open("SceneBossPlayerView", [3, 1]);
  const isRam = ({ bossInfo }: (typeof map.bosses)[0]) => bossInfo.bossIndex === RAM;
  const ram = await client.until(() => map.bosses.find(isRam), "the bosses");
  await client.until(() => ram.view.pageOf("live") === "asleep", "the boss to sleep");
  const { lblName, lblRebornTIme } = ram.ui;
  // The first case is the normal position, the second a shift to the side and down. The labels'
  // positions are relative to the boss's view, so its y is added for the comparison. The waking
  // time must stay exactly one name's height below the name, and both must be centred on the
  // shift.
  for (const shift of [
    { x: 0, y: 0 },
    { x: 100, y: 40 },
  ]) {
    const { label } = ram;
    ram.shiftLabel(shift);
    expect(lblName.y + ram.view.y).toBe(label.y + shift.y);
    expect(lblRebornTIme.y - lblName.y).toBe(lblName.height);
    for (const part of [lblName, lblRebornTIme]) expect(part.x + part.width / 2).toBe(shift.x);
  }
});

test("if a boss falls while the fight against it or a duel for damage is loading, the player is soon back on the map", async () => {
  await client.enterNew("oneHour");
  await unlockSceneBoss(client);
  const bossOf = (bossIndex: number) => bosses.find(({ index }) => index === bossIndex)!;
  client.onServer((player) => [RAM, BEAR].forEach((index) => void wakeBoss(player, bossOf(index))));
  const device = host;
  // Registered before the host is replaced, so that the real one returns even if an expectation
  // fails halfway.
  onTestFinished(() => setHost(device));
  const fallsWhileLoading = async (
    bossIndex: number,
    window: "SceneBossBattleView" | "SceneBossPlunderView",
    tap: () => Promise<unknown>,
  ) => {
    let goOn = () => {};
    // Loading stops at the next yield, since this promise stays open until `goOn` is called. This
    // gives the test time to defeat the boss while the window is half loaded.
    setHost({ ...device, yieldToMain: () => new Promise((resolve) => (goOn = resolve)) });
    await tap();
    await client.until(() => ViewManager.isOpenView(window), "the window to load");
    client.onServer((player) => {
      const boss = bossOf(bossIndex);
      defeatBoss(player.world.league, boss, bossLifeOf(player, boss), player.now());
    });
    await client.wait(0.3);
    // The real host must be back before `goOn` is called. Otherwise the next yield would wait for
    // a promise that nobody resolves.
    setHost(device);
    goOn();
    await client.wait(5);
    expect(ViewManager.isOpenView(window)).toBe(false);
  };
  await walkToBoss(client, RAM);
  await fallsWhileLoading(RAM, "SceneBossBattleView", () =>
    client.tap("SceneBossPlayerView", "com3.btnChallenge"),
  );
  await openBossFight(client, BEAR);
  // The list of opponents is opened after the player has a rank, which the duel for damage builds
  // on.
  await client.until(() => sceneBossModel().battleModel.selfRankData, "a rank", 30);
  await client.tap("SceneBossBattleView", "com3.btnChallengePlayer");
  await client.screen("SceneBossChallengeListView");
  await fallsWhileLoading(BEAR, "SceneBossPlunderView", () =>
    client.tap("SceneBossChallengeListView", "board.lstChallengeList.1.btnChallenge"),
  );
});

test.each([
  ["has closed the game", () => client.goToLogin()],
  ["has lost the connection, which nobody has noticed yet", async () => client.sandbox.game.freeze()],
])(
  "if a boss falls just after the player %s, the reward is shown once, after the next login",
  async (_case, leave) => {
    await client.enterNew("oneHour");
    await unlockSceneBoss(client);
    const ram = bosses.find(({ index }) => index === RAM)!;
    // The player's record is kept from here on, because the boss is defeated later, when the
    // client has gone.
    const player = client.onServer((one) => one);
    player.inTransaction(() => wakeBoss(player, ram));
    await openBossFight(client, RAM);
    await client.until(() => sceneBossModel().battleModel.selfRankData, "a rank", 30);
    await leave();
    // The boss falls while the client can't hear of it, so the reward has to wait on the server
    // until the next login.
    player.inTransaction(() => defeatBoss(player.world.league, ram, bossLifeOf(player, ram), player.now()));
    await client.comeBack();
    await client.wait(3);
    const win = await client.screen("SceneBossWinView");
    expect(win._args.reward?.length).toBeGreaterThan(0);
    // The server doesn't say which boss it was.
    expect(win.ui.boss.url).toBe("");
    await client.close("SceneBossWinView");
    await client.comeBack();
    await client.wait(3);
    // The second login must not bring the reward again: showing it once has used it up.
    expect(client.isSeen("SceneBossWinView")).toBe(false);
  },
);

test("the fight against a valley boss shows the reward for the first kill only until the player has got it", async () => {
  const isOffered = async (bossIndex: number) => {
    client.onServer((player) => wakeBoss(player, bosses.find(({ index }) => index === bossIndex)!));
    await openBossFight(client, bossIndex);
    return client.isSeen("SceneBossBattleView", "com2.comReward");
  };
  // The player got the reward for the ram in the test above, so this check depends on that one
  // having run. The bear hasn't been defeated by this player, so its reward is still on offer.
  expect([await isOffered(RAM), await isOffered(BEAR)]).toEqual([false, true]);
});
