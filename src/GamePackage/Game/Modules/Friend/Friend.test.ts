/*
 * Plays the friend features through their windows against a sandbox server. One shared client is
 * the player under test, and `meet` logs in further clients as the other player. Tests build on
 * one another: friendships, open windows and skipped time carry over, so their order matters until
 * a test switches to another account with `enterNew`. Actions go through taps, direct requests or
 * changes on the server, and the checks then read drawn text or the state of `FriendModel`, often
 * after a short wait for pushes.
 */
import { expect, test } from "vitest";
import {
  ChatTypeI,
  DynamicConfigData,
  ModelManager,
  RedManager,
  RelationshipType,
  screenCenterOf,
  TestType,
} from "#game";
import { offlineSince } from "#rules";
import { friendState } from "../../../../../sandbox/features/Friend/friendLists";
import { befriend } from "../../../../../sandbox/features/Friend/friendship";
import { GameClient } from "../../../../../sandbox/servers/testClient";
import { playing } from "../../../../../tests/client";
import { DAY, HOUR, MINUTE } from "../../../../../tests/driver/ClientDriver";

const client = playing("oneHour1");
const model = () => ModelManager.FriendModel;
const { ApplyFriend, BeAppliedFriend, Friend, SendHeart, GotHeart, BlackList } = RelationshipType;

/** `deal` lets the other player add or remove a relationship with the player under test. */
async function meet(account = "oneHour2") {
  const friend = new GameClient(client.sandbox);
  await friend.enter(account, ModelManager.LoginModel.getUnitServerId());
  // Read once, so `deal` keeps addressing whoever is logged in at this moment. A test that
  // switches accounts with `enterNew` has to do so before it calls `meet`.
  const { userid: playerId } = ModelManager.PlayerModel;
  const deal = (shipType: RelationshipType, add = true) =>
    friend.request("Relationship_AddOrDelete", { shipType, playerId, add });
  return { friend, deal };
}

test("an empty friend list leads to recommended players, who all fit without scrolling, also the strongest at the end", async () => {
  await client.open("FriendMainView");
  // Without friends `hasHearts` is false, so the button only shows a message and sends no request.
  await client.tap("FriendMainView", "btn_refreshOrGet");
  expect(client.text()).toContain("现在没有可收或可送的爱心");
  await client.tap("FriendGameView", "noFriend.btn_go");
  await client.until(() => client.isSeen("FriendRecommendView", "list_info.0.btn_add_friend"), "proposals");
  // The list is sorted from the weakest to the strongest player, so any overflow would hide the
  // strongest one.
  const { contentHeight, viewHeight } = client.find("FriendRecommendView", "list_info").scrollPane!;
  expect(contentHeight).toBeLessThanOrEqual(viewHeight);
  await client.goHome();
});

test("the way from an empty list of friends' manors to new friends leads to recommended players", async () => {
  await client.enterNew("everything");
  await client.open("ManorFriendView");
  await client.tap("ManorFriendView", "none.btn_go");
  await client.screen("FriendRecommendView");
  // Back to the shared account, because the following tests continue with its friendships.
  await client.enter("oneHour1");
});

test("an application leads to a friendship, a heart to gold, and a blocked player's messages are hidden", async () => {
  const { deal } = await meet();
  await deal(ApplyFriend);
  await client.open("FriendMainView", { page: "FriendApplyView" });
  await client.until(() => client.isSeen("FriendApplyView", "list_info.0.btn_add_friend"), "an application");
  // This dot is computed from the flags pushed for every relationship, so it doesn't depend on
  // which page is open.
  const hasApplicationDot = () => RedManager.getTips("M_friend_isApplay");
  expect(hasApplicationDot()).toBe(true);
  await client.tap("FriendApplyView", "list_info.0.btn_add_friend");
  await client.wait(1);
  // Accepting leaves the friend bit set, and `RedCheck` no longer counts a friend as an applicant.
  expect([client.text("FriendApplyView"), hasApplicationDot()]).toEqual([
    expect.stringContaining("暂无申请"),
    false,
  ]);

  // The friend's heart makes the row's state "collect". The three taps below then walk through all
  // its states: the first collects the heart and brings gold, the second sends one back, and the
  // third finds nothing left to do and only shows a message.
  await deal(SendHeart);
  await client.tap("FriendMainView", "tabBar.0");
  await client.wait(1);
  const gold = client.money("Gold");
  await client.tap("FriendGameView", "list_info.0.heart");
  await client.wait(1);
  expect(client.money("Gold")).toBeGreaterThan(gold);
  expect(client.text("FriendMainView")).toContain("今日已收 1/10");
  await client.tap("FriendGameView", "list_info.0.heart");
  await client.wait(1);
  await client.tap("FriendGameView", "list_info.0.heart");
  expect(client.text()).toContain("该好友本日已赠送");

  // The list holds ids as strings because they are object keys, while requests and
  // `checkReleasion` take numbers.
  const [id] = model().getPlayerKeyList(Friend).map(Number);
  await client.request("Relationship_AddOrDelete", { shipType: BlackList, playerId: id, add: true });
  await client.wait(1);
  // Blocking also ends the friendship, so one request has to change both bits.
  expect([Friend, BlackList].map((kind) => model().checkReleasion(id, kind))).toEqual([false, true]);
  expect(client.text("FriendGameView")).toContain("暂无好友");
  // The server ignores a blocked player's application without telling them.
  await deal(ApplyFriend);
  expect(model().checkReleasion(id, BeAppliedFriend)).toBe(false);

  ModelManager.PlayerModel.openPlayerInfo(ModelManager.LoginModel.getUnitServerId(), id);
  await client.screen("PlayerInfoView");
  await client.tap("PlayerInfoView", "blocking.btn_laheiquxiao");
  await client.wait(1);
  // The tap has only opened the question from `askToUnblock`. The player stays blocked until the
  // answer is yes.
  expect(model().checkReleasion(id, BlackList)).toBe(true);
  await client.tap("AlertView", "yesBtn");
  await client.until(() => !model().checkReleasion(id, BlackList), "a release");
  await client.close("PlayerInfoView");
});

test("on a slow connection, another tap on 加好友 doesn't end the friendship that has just begun", async () => {
  const { friend, deal } = await meet("oneHour3");
  const { playerId } = friend.last("Login_PlayerData").baseData;
  await deal(ApplyFriend);
  ModelManager.PlayerModel.openPlayerInfo(ModelManager.LoginModel.getUnitServerId(), playerId);
  await client.screen("PlayerInfoView");
  // A point on the screen instead of a named button: the second tap must hit whatever stands there
  // once the friendship has begun. It is measured before the first tap, while the layout is still
  // the old one.
  const button = screenCenterOf(client.find("PlayerInfoView", "friendship"));
  const areFriends = () => model().checkReleasion(playerId, Friend);
  client.sandbox.game.faults.set({ slow: 800 }, 3000);
  await client.tap("PlayerInfoView", "friendship.btn_addfriend");
  await client.until(areFriends, "a friendship");
  await client.tapAt(button);
  // Leaves a mistaken removal enough time to come back over the slowed connection. Checking at
  // once would pass even if the tap had sent one.
  await client.wait(3);
  expect(areFriends()).toBe(true);
  // A deliberate tap on the delete button must still work, and it also leaves the two players as
  // strangers for the next test.
  await client.tap("PlayerInfoView", "friendship.btn_shanchu");
  await client.until(() => !areFriends(), "the friendship's end");
  await client.close("PlayerInfoView");
});

test("friends can send each other one heart per day, and again after midnight", async () => {
  const { friend, deal } = await meet("oneHour3");
  const { playerId } = friend.last("Login_PlayerData").baseData;
  const addRelationship = (shipType: RelationshipType) =>
    client.request("Relationship_AddOrDelete", { shipType, playerId, add: true });
  await deal(ApplyFriend);
  // Adding `BeAppliedFriend` accepts the application, the same request that the button on the page
  // of applicants sends.
  await addRelationship(BeAppliedFriend);
  // Each side sends one heart and collects the other's. Only then is a second heart on the same
  // day tried, so that the refusal can't come from a heart still waiting to be collected.
  await addRelationship(SendHeart);
  await deal(GotHeart);
  await deal(SendHeart);
  await addRelationship(GotHeart);
  await expect(addRelationship(SendHeart)).rejects.toThrow("AlreadySendHeart");
  await friend.close();
  await client.skip(DAY);
  // Sent while the friend is logged out, so the heart has to wait on the server until they come
  // back and collect it.
  await addRelationship(SendHeart);
  const back = await meet("oneHour3");
  await back.deal(GotHeart);
  await back.deal(SendHeart);
  await client.wait(1);
  // Checks the flag in the loaded list of friends, which is what the rows are drawn from, and not
  // the separate flags from the login.
  expect(model().checkFlagCanGet(model().getPlayerMiniInfo(playerId, Friend)?.flag)).toBe(true);
  await addRelationship(GotHeart);
});

test("the friend list soon shows a friend's new name", async () => {
  // Relies on the friendship with this account made in the test before.
  const { friend } = await meet("oneHour3");
  await client.open("FriendMainView");
  await client.wait(1);
  await friend.request("Player_Rename", { name: "听雨客" });
  // The rename isn't expected to show at once. Six minutes later it must be there, without the
  // window being opened again.
  expect(client.text("FriendGameView")).not.toContain("听雨客");
  await client.skip(6 * MINUTE);
  expect(client.text("FriendGameView")).toContain("听雨客");
  await friend.close();
});

test("recommended bots accept once they are online, and send a heart", async () => {
  // The window is still open from the test before.
  await client.tap("FriendMainView", "tabBar.1");
  // At least two proposals are needed, so that some are left to apply to after the first one is
  // gone.
  await client.until(() => model().recommondList.length > 1, "proposals");
  const proposed = model().recommondList.length;
  await client.tap("FriendRecommendView", "list_info.0.btn_add_friend");
  await client.wait(1);
  expect(client.text()).toContain("已发送好友申请");
  expect(model().recommondList).toHaveLength(proposed - 1);
  await client.tap("FriendMainView", "btn_refreshOrGet");
  // The button is now in its waiting time, so a tap repeats the countdown text instead of asking
  // for new players.
  expect(client.text()).toMatch(/还有\d+秒可刷新/);
  for (const { playerId } of [...model().recommondList])
    await client.request("Relationship_AddOrDelete", { shipType: ApplyFriend, playerId, add: true });
  await client.skip(DAY);
  await client.comeBack(1);
  // After coming back, the model has no list until a window asks for it. The friends seen below
  // therefore come from the server's answer and not from earlier pushes.
  expect(model().getPlayerKeyList(Friend)).toEqual([]);
  await client.open("FriendMainView");
  await client.until(() => model().getPlayerKeyList(Friend).length > 1, "friends");
  expect(Object.values(model().getPlayerDic(Friend)).some(({ flag }) => model().checkFlagCanGet(flag))).toBe(
    true,
  );
});

test("after making a new friend, the chat still lists all earlier friends", async () => {
  const { PrivateChat } = ChatTypeI;
  // Has to be counted before `comeBack`, which leaves the model without a loaded list.
  const before = model().getPlayerKeyList(Friend).length;
  await client.comeBack();
  const { friend } = await meet("oneHour5");
  const { playerId } = friend.last("Login_PlayerData").baseData;
  // Befriending on the server pushes the new friend into a list that isn't loaded yet. Taking this
  // single entry for the whole list would hide the earlier friends, which is why the model tracks
  // loaded kinds separately.
  client.onServer((player) => befriend(player, player.world.player(playerId)!));
  await client.open("ChatView", { curChannel: PrivateChat });
  await client.tap("ChatView", "sheet.privateChatItem.btn_friend");
  await client.wait(1);
  expect(client.find("ChatView", "sheet.privateChatItem.list_friend").numItems).toBe(before + 1);
  await client.goHome();
});

test("a friend's manor can be visited soon after they have unlocked it", async () => {
  // Already a friend since the test before.
  const { friend } = await meet("oneHour5");
  const { playerId } = friend.last("Login_PlayerData").baseData;
  // Unlocks the player's own manor feature. Otherwise the tap would end at the check of the own
  // module and never reach the friend's level.
  await client.command("Chapters", 150);
  await client.open("FriendMainView");
  await client.wait(1);
  const visit = () => {
    // Looked up again for each visit, because online state and combat decide the order and both
    // can change in between. The cast is needed as the typed paths only know row 0.
    const index = model().getPlayerKeyList(Friend).indexOf(`${playerId}`);
    return client.tap("FriendGameView", `list_info.${index}.icon_guild` as "list_info.0.icon_guild");
  };
  await visit();
  expect(client.text()).toContain(DynamicConfigData.Desc.manor_str1);
  await friend.request("Test_Cmd", { type: TestType.Chapters, value1: 150 });
  // Time for the friend's new manor level to arrive. Until then the row has none and the tap only
  // shows the message.
  await client.skip(6 * MINUTE);
  await visit();
  await client.screen("ManorOtherView");
  await client.goHome();
});

test("once the day's maximum of hearts is collected, the button for all hearts is grey and says why", async () => {
  await client.enterNew("oneHour");
  client.onServer((player) => {
    // Twelve hearts against a daily maximum of ten, so two remain uncollected after the tap on the
    // button for all.
    const bots = player.realm.players.filter(({ isBot }) => isBot).slice(0, 12);
    for (const bot of bots) befriend(player, bot);
    friendState(player).waiting = bots.map(({ id }) => id);
  });
  await client.comeBack();
  await client.open("FriendMainView");
  const button = client.find("FriendMainView", "btn_refreshOrGet");
  expect(button.grayed).toBe(false);
  await client.tap(button);
  await client.wait(1);
  expect([client.text("FriendMainView").includes("今日已收 10/10"), button.grayed]).toEqual([true, true]);
  // The two hearts left keep `hasHearts` true, so a tap on the grey button still sends a request,
  // and the message about the used-up day follows.
  await client.tap(button);
  await client.wait(0.5);
  expect(client.text()).toContain("今日领取次数已用完");
  await client.goHome();
});

test("the time since a friend's last logout is shown in its largest unit", () => {
  const now = ModelManager.ServerTimeModel.getServerTimeMS();
  const away = (seconds: number) => model().getTimeFormat(now - seconds * 1000, false);
  // The constants count seconds. Each value sits in a different branch: 2 days and 5 hours show
  // only the days, 4 hours less a second shows 3 hours, and a logout 5 seconds in the future, as
  // clocks may differ, counts as just now.
  expect([45 * DAY, 2 * DAY + 5 * HOUR, 4 * HOUR - 1, 5 * MINUTE, 59, -5].map(away)).toEqual([
    "30天以上",
    "2天",
    "3小时",
    "5分钟",
    "刚刚",
    "刚刚",
  ]);
  // Time 0 means that no logout is known, which reads as online. The online flag wins over any
  // time.
  expect([model().getTimeFormat(0, false), model().getTimeFormat(now - 9999, true)]).toEqual([
    "在线",
    "在线",
  ]);
});

test("an application that arrives before the player has unlocked friends shows a red dot only after that", async () => {
  // Comes before `meet`, so that the application goes to this new player.
  await client.enterNew("fresh");
  const { deal } = await meet("oneHour4");
  await deal(ApplyFriend);
  await client.wait(1);
  // The value itself is already stored, while the parent dot stays off as long as friends are
  // locked.
  expect([RedManager._tipsValue.M_friend_isApplay, RedManager.getTips("M_friend")]).toEqual([true, false]);
  await client.command("Chapters", 20);
  ModelManager.ChapterModel.updateChapterData();
  await client.wait(1);
  expect(RedManager.getTips("M_friend")).toBe(true);
});

test("friends who are online come first, and the red dot stays until all hearts are sent and collected", async () => {
  await client.enterNew("oneHour");
  const { friend } = await meet("oneHour2");
  const { playerId } = friend.last("Login_PlayerData").baseData;
  client.onServer((player) => {
    // Only bots that are really offline, so the one friend who is logged in must come first
    // whatever their combat.
    const away = player.realm.players.filter((one) => one.isBot && offlineSince(one) > 0).slice(0, 3);
    for (const other of [...away, player.world.player(playerId)!]) befriend(player, other);
    // One heart waits to be collected and four can be sent, so a single tap has to do both kinds.
    friendState(player).waiting = [playerId];
  });
  await client.comeBack();
  await client.open("FriendMainView");
  await client.wait(1);
  expect([model().getPlayerKeyList(Friend)[0], RedManager.getTips("M_friend")]).toEqual([
    `${playerId}`,
    true,
  ]);
  await client.tap("FriendMainView", "btn_refreshOrGet");
  await client.wait(1);
  expect([model().hasHearts(), RedManager.getTips("M_friend")]).toEqual([false, false]);
  await friend.close();
  await client.goHome();
});

test("a friend who only looked in to write a message is soon shown as offline again", async () => {
  await client.enterNew("oneHour");
  const { friend } = await meet("oneHour3");
  const { playerId } = friend.last("Login_PlayerData").baseData;
  client.onServer((player) => befriend(player, player.world.player(playerId)!));
  await friend.close();
  // The list is loaded only after this time has passed, so it must come with the friend already
  // offline.
  await client.skip(11 * MINUTE);
  await client.open("FriendMainView");
  await client.wait(1);
  // Reads the flag in the list's entry, the same one that sorts the list and draws the row.
  const isOnline = () => model().getPlayerMiniInfo(playerId, Friend)?.playerInfo?.onlineFlag;
  expect(isOnline()).toBe(false);

  const { friend: visitor } = await meet("oneHour3");
  // Writing to the player must show the visitor as online in the list that is already loaded.
  await visitor.request("Chat_SendMessage", {
    playerId: ModelManager.PlayerModel.userid,
    serverId: 1,
    chatType: ChatTypeI.PrivateChat,
    shareType: 9,
    content: "路过，喝口茶就走",
  });
  await client.wait(1);
  expect(isOnline()).toBe(true);
  await visitor.close();
  await client.skip(6 * MINUTE);
  expect(isOnline()).toBe(false);
  await client.goHome();
});

test("a recommended player whom the player blocks leaves the list at once", async () => {
  await client.enterNew("everything");
  await client.open("FriendMainView", { page: "FriendRecommendView" });
  // `until` hands back the value it waited for, here the weakest proposed player.
  const blocked = await client.until(() => model().recommondList[0], "recommended players");
  const names = () => client.text("FriendRecommendView", "list_info");
  expect(names()).toContain(blocked.name);
  // Goes through the model as a window would. The row disappears with the server's push, in
  // `removeRecommended`.
  model().reqAddOrDelete(true, BlackList, blocked);
  await client.wait(1);
  expect(names()).not.toContain(blocked.name);
});
