/*
 * Runs the chat window, the home screen's chat preview and red dots, the news ticker and the chat
 * settings against a sandbox server. The tests share one client, so messages and open windows pass
 * from one test to the next, and some tests need them: the letters 悄悄话 and 一封旧信 are written in one
 * test and expected in a later one. Other players are further clients in the same sandbox, whose
 * pushes show what the server delivered. Where the server's part doesn't matter, messages go
 * straight into ChatModel or through the Dispatcher.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { Dispatcher, UIPackageManager, UiKitUtil } from "#core";
import { runAsTap } from "#engine";
import {
  BanTextUtil,
  type ChatMessage,
  ChatShareType,
  ChatTypeI,
  DynamicConfigData,
  HomeDot,
  MAX_HOME_DOTS,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RankType,
  RedManager,
  RelationshipType,
  SexType,
  withHomeDotLimit,
} from "#game";
import { RPCReq } from "#net";
import type { Part } from "#uikit";
import { opensAt } from "../../../../../sandbox/balance";
import { announce } from "../../../../../sandbox/features/Chat/messages";
import { MILESTONE_NEWS } from "../../../../../sandbox/features/Chat/newsTemplates";
import { GameClient } from "../../../../../sandbox/servers/testClient";
import { DAY, HOUR, MINUTE, playing } from "../../../../../tests/client";
import { skipToTimeOfDay } from "../OfferRewardBoss/testing";
import { drawRow } from "./chatRows";

const client = playing("oneHour");
const { World, world2, PrivateChat } = ChatTypeI;

/**
 * Each call creates a new GameClient, so receivedBy sees just what was pushed to this connection,
 * not what the same account got in an earlier test.
 */
const friendOf = (account: string) =>
  new GameClient(client.sandbox).enter(account, ModelManager.LoginModel.getUnitServerId());

/**
 * Reads what the server pushed to the friend, not what the player's own client believes to have
 * sent. The filter on the sender leaves out messages that other players wrote in the same channel.
 */
const receivedBy = (friend: GameClient, chatType: ChatTypeI): string[] =>
  friend.pushes
    .filter(({ name }) => name === "Chat_ChatMsg")
    .flatMap(({ body }) => body.infos as ChatMessage[])
    .filter(
      (one) => one.chatType === chatType && one.fromPlayer?.playerId === ModelManager.PlayerModel.userid,
    )
    .map(({ content = "" }) => content);

/**
 * The wait at the end gives the reply time to arrive, so that callers can check the result at
 * once. Tests that look for a toast directly after the tap do these steps themselves.
 */
async function say(text: string) {
  await client.type("ChatView", "sheet.msgInput", text);
  await client.tap("ChatView", "sheet.sendBtn");
  await client.wait(0.5);
}

/**
 * Goes through ChatModel.isOwn, so that messages from friends in the same channel don't change the
 * counts.
 */
const own = (channel: ChatTypeI, partner?: number) => {
  const { ChatModel } = ModelManager;
  return ChatModel.listOf(channel, partner).filter((message) => ChatModel.isOwn(message));
};
const seen = () => client.text("ChatView", "sheet.msgCom");

test("the player's message appears at once and only once, and others receive it unchanged", async () => {
  const friend = await friendOf("oneHour2");
  await client.open("ChatView");
  await say("[b]茶<3{/119}");
  // A length of 1 means that the copy shown at once and the one that comes back from the server
  // are treated as the same message. The visible text is compared up to the emoji code, so the
  // check doesn't depend on how the emoji is drawn.
  expect([own(World).length, seen().includes("[b]茶<3")]).toEqual([1, true]);
  expect(receivedBy(friend, World)).toEqual(["[b]茶<3{/119}"]);
  // This message follows the first one too soon. It has to be refused with a toast, and the number
  // of own messages stays at 1.
  await client.type("ChatView", "sheet.msgInput", "再来一壶");
  await client.tap("ChatView", "sheet.sendBtn");
  expect(client.text()).toContain(DynamicConfigData.Desc.chat_need_rename3);
  expect(own(World)).toHaveLength(1);
});

test("an emoji in the home screen's chat preview is still shown after the chat was closed", async () => {
  await client.open("ChatView");
  await say("{/119}");
  await client.goHome();
  // The preview still shows the emoji from the Chat package, so this clearing has to treat the
  // package as used although the chat window is closed.
  UIPackageManager.clearUnusedAssets(true);
  expect(UiKitUtil.hasPackage("Chat")).toBe(true);
});

test("a long message in the home screen's chat preview is shortened, even if its emojis must be loaded first", async () => {
  await client.goHome();
  // Without the package the emoji can't be drawn at once. The message itself has to cause the
  // loading, and the text is examined after that, because a layout made before the picture exists
  // may have a different width.
  UIPackageManager.removePackage(UiKitUtil.packagePath("Chat"));
  expect(UiKitUtil.hasPackage("Chat")).toBe(false);
  Dispatcher.dispatchEvent("chat_newMsg", {
    chatType: World,
    content: `{/119}${"长".repeat(30)}`,
    fromPlayer: { name: "青岚", playerId: 1, serverId: 1 },
  });
  await client.until(() => UiKitUtil.hasPackage("Chat"));
  await client.wait(1);
  expect(client.text("MainUIView", "mainBottom.MainUIChat")).toContain("...");
});

test("a private message reaches its partner even if the player changes the channel while the text is checked for forbidden words", async () => {
  const friend = await friendOf("oneHour2");
  const { playerId } = friend.last("Login_PlayerData").baseData;
  let finishCheck = () => {};
  // Keeps the callback instead of calling it, so the test decides when the check of the text ends.
  // The channel is changed between the tap on the send button and finishCheck. If no check were
  // started, finishCheck would do nothing and the message would be missing below.
  const check = vi.spyOn(BanTextUtil, "filterStringAsync").mockImplementation((text, callback) => {
    finishCheck = () => callback(text);
  });
  onTestFinished(() => check.mockRestore());
  await client.open("ChatView");
  const partner = { tabIndex: 2, name: "友", serverId: 1, playerId };
  ModelManager.ChatModel.openPrivateTab(partner);
  await say("悄悄话");
  await client.tap("ChatView", "sheet.channelList.1");
  finishCheck();
  await client.wait(0.5);
  // A message that went to the channel open at the end of the check would appear in world2, both
  // for the friend and in the player's own list.
  expect([receivedBy(friend, world2), receivedBy(friend, PrivateChat)]).toEqual([[], ["悄悄话"]]);
  expect([own(world2).length, own(PrivateChat, playerId).length]).toEqual([0, 1]);
});

test("a message that the player writes while the private messages are loading is kept, and shown only once", async () => {
  const friend = await friendOf("oneHour2");
  const { playerId } = friend.last("Login_PlayerData").baseData;
  await client.comeBack();
  const { ChatModel } = ModelManager;
  // This request isn't awaited, so the next message is written while the older ones are still on
  // their way.
  ChatModel.reqPrivateMsg([playerId]);
  ChatModel.sendMsg(playerId, PrivateChat, "还在路上", 1);
  await client.wait(1);
  // The first text was sent in the previous test and comes back with the history. A reply that
  // replaced the list would lose the second text, and one that was simply appended could show it
  // twice.
  expect(own(PrivateChat, playerId).map(({ content }) => content)).toEqual(["悄悄话", "还在路上"]);
});

test("a stranger's first private message is listed with the older ones, even if it arrives before them", async () => {
  const conversationList = "sheet.privateChatItem";
  const { userid: playerId } = ModelManager.PlayerModel;
  const write = (from: GameClient, content: string) =>
    from.request("Chat_SendMessage", { playerId, serverId: 1, chatType: PrivateChat, shareType: 9, content });
  await write(await friendOf("oneHour3"), "一封旧信");
  const stranger = await friendOf("oneHour4");
  await client.comeBack();
  // Slows the server down before the chat opens, which gives the stranger's message time to arrive
  // ahead of the older ones.
  client.sandbox.setFaults({ slow: 800 }, 6000);
  await client.open("ChatView", { curChannel: PrivateChat });
  await write(stranger, "初次见面");
  await client.wait(0.5);
  expect(client.isSeen("ChatView", `${conversationList}.nobody`)).toBe(false);
  await client.wait(6);
  const shown = () => client.text("ChatView", conversationList);
  expect(["一封旧信", "初次见面"].filter((text) => shown().includes(text))).toHaveLength(2);
  // The conversation already exists under the old name. The next message brings the new one, which
  // the list has to take over.
  await stranger.request("Player_Rename", { name: "远行客" });
  await write(stranger, "我改名了");
  await client.wait(1);
  expect(shown()).toContain("远行客");
});

test("private messages are requested again after a lost connection, and those of blocked players are hidden", async () => {
  const { ChatModel, FriendModel } = ModelManager;
  const friend = await friendOf("oneHour3");
  const { playerId, serverId } = friend.last("Login_PlayerData").baseData;
  await client.comeBack();
  const ask = vi.spyOn(ChatModel, "reqPrivateMsg");
  // Freezes the server's side just before the first request goes out. The inner call runs through
  // the spy again, but its one-time replacement is used up by then, so it reaches the real method.
  // The letters can therefore appear only if the client asks again.
  ask.mockImplementationOnce((players) => {
    client.sandbox.game.freeze();
    ChatModel.reqPrivateMsg(players);
  });
  await client.open("ChatView", { curChannel: PrivateChat });
  const shown = () => client.text("ChatView", "sheet.privateChatItem");
  await client.until(() => shown().includes("一封旧信"), "the letters", 40);
  const block = (isBlocked: boolean) => {
    FriendModel.reqAddOrDelete(isBlocked, RelationshipType.BlackList, { playerId, serverId });
    return client.wait(1);
  };
  await block(true);
  expect(shown()).not.toContain("一封旧信");
  // The letter has to return after the player is unblocked, so blocking may hide messages but must
  // not lose them for good.
  await block(false);
  expect(shown()).toContain("一封旧信");
});

test("a chat message that shares something is resent completely if it failed, and isn't mixed up with the next one", async () => {
  const friend = await friendOf("oneHour2");
  await client.goHome();
  const [plan] = Object.values(ModelManager.SkillEquipModel.plans);
  const args = { curChannel: world2, shareSkill: plan, delayList: [0, 500] };
  await client.open("ChatView", args);
  await client.command("Chat", 1);
  // The server still knows about the mute, but the client no longer does. The message is therefore
  // sent and refused, and stays in the player's list as a failed one, instead of being stopped
  // before it is sent.
  ModelManager.ChatModel.banChatTime = 0;
  await say("看");
  // Takes the first own message in the channel. It is the shared one because no earlier test has
  // left an own message in world2.
  const [share] = own(world2);
  expect(share).toMatchObject({ shareType: ChatShareType.SkillShare });
  expect(receivedBy(friend, world2)).toEqual([]);
  await client.skip(61);
  // Opens the chat with the same arguments again, so something new is waiting to be shared. The
  // resend below must use the data stored with the failed message instead.
  await client.open("ChatView", args);
  ModelManager.ChatModel.resend(world2, share.msgId ?? 0);
  await client.wait(0.5);
  const [sent] = friend.last("Chat_ChatMsg").infos as ChatMessage[];
  expect(sent).toMatchObject({
    shareType: share.shareType,
    shareParams: share.shareParams,
    exInfo: share.exInfo,
  });
  // The resent message has to take the place of the failed one, so the count stays at 1, and its
  // entry among the messages that wait for a reply has to be gone.
  expect([own(world2).length, ModelManager.ChatModel.timeMsgIdMap[share.msgId ?? 0]]).toEqual([1, undefined]);
});

test("a sticker sent while the player is muted doesn't use up what the chat was opened to share; without a guild, the guild channel shows why it can't be used", async () => {
  await client.goHome();
  const [shareSkill] = Object.values(ModelManager.SkillEquipModel.plans);
  const { ChatModel } = ModelManager;
  await client.open("ChatView", { curChannel: world2, shareSkill });
  const before = own(world2).length;
  await client.command("Chat", 1);
  // This sticker is sent during the mute. What the chat was opened to share has to stay in reserve
  // for the text that follows once the mute is over.
  Dispatcher.dispatchEvent("update_chatFace", 301);
  await client.skip(61);
  await say("看");
  // The slice leaves out what earlier tests wrote. The comparison also checks the length, so the
  // refused sticker must not be listed beside the text.
  expect(own(world2).slice(before)).toMatchObject([{ shareType: ChatShareType.SkillShare }]);
  ChatModel.sendMsg(0, ChatTypeI.Guild, "有人吗", 1);
  await client.wait(0.2);
  expect([client.text().includes("暂无宗门"), own(ChatTypeI.Guild)]).toEqual([true, []]);
});

test("a chat message whose shared data is broken is shown as plain text, and the other messages still appear", async () => {
  await client.goHome();
  const { ChatModel, ServerTimeModel } = ModelManager;
  const common = {
    chatType: World,
    shareType: ChatShareType.SkillShare,
    fromPlayer: { playerId: 9, serverId: 1, name: "客" },
    receiveMs: ServerTimeModel.getServerTimeMS(),
  };
  // None of the three data strings can be parsed as JSON: a bare letter, a number with a comma
  // after it, and an object that isn't closed. The second message claims to share a skill but has
  // no data at all. Both are stored before the window opens, so an error while drawing one of them
  // would also cost the other.
  const shares = [
    { content: "坏了", exInfo: [{ data: "x" }, { data: "1," }, { data: "{" }] },
    { content: "空的" },
  ];
  for (const share of shares) ChatModel.reviceData({ ...common, ...share });
  await client.open("ChatView");
  expect(seen()).toContain("坏了");
  expect(seen()).toContain("空的");
});

/**
 * Puts a stranger's message straight into the model and announces it. That fills a channel
 * quickly, without the pause that the game demands between two messages of the same player.
 */
function receive(content: string, chatType = World) {
  const { ChatModel, ServerTimeModel } = ModelManager;
  const fromPlayer = { playerId: 9, serverId: 1, name: "客" };
  ChatModel.reviceData({ chatType, fromPlayer, content, receiveMs: ServerTimeModel.getServerTimeMS() });
  Dispatcher.dispatchEvent("update_chatInfo");
}

test("after the chat was enlarged and made smaller again, the newest message is still in view", async () => {
  await client.goHome();
  // The lines have to overfill the list. If they all fitted, it would be at its end in both sizes
  // and the check would prove nothing.
  for (let line = 0; line < 12; line++) receive(`第${line}句`);
  const { ui } = (await client.open("ChatView")).ui.sheet;
  for (const size of ["enlarged", "smaller"]) {
    await client.tap("ChatView", "sheet.btn_height");
    await client.wait(1);
    // The size is part of the compared value, so that a failure tells which of the two steps lost
    // the newest message.
    expect([size, ui.msgCom.ui.list.scrollPane?.isAtEnd]).toEqual([size, true]);
  }
});

test("while the player reads older messages, the list doesn't scroll, and a button shows the number of new ones in this channel", async () => {
  await client.goHome();
  for (let line = 0; line < 12; line++) receive(`第${line}句`);
  const { ui } = (await client.open("ChatView")).ui.sheet;
  const { scrollPane } = ui.msgCom.ui.list;
  await client.drag(ui.msgCom, { x: 0, y: 400 });
  await client.wait(1);
  // Remembers the visible text besides the position, because rows could change under an unchanged
  // position.
  const before = [scrollPane?.posY, seen()];
  // A message from another channel must not be counted. The button stays hidden now, and after the
  // two messages below it says 2, not 3.
  receive("别处的", world2);
  await client.wait(0.5);
  expect(ui.btn_newMsg.visible).toBe(false);
  for (const content of ["也是新的", "新的"]) receive(content);
  await client.wait(0.5);
  expect([scrollPane?.posY, seen()]).toEqual(before);
  expect(client.text("ChatView", "sheet.btn_newMsg")).toBe("点击查看新消息2条");
  await client.tap("ChatView", "sheet.btn_newMsg");
  expect([seen().includes("新的"), ui.btn_newMsg.visible]).toEqual([true, false]);
});

test("a private message or a call for teammates shows a red dot on the home screen, even if the maximum of other dots is reached", async () => {
  const friend = await friendOf("oneHour2");
  await client.goHome();
  const others = Array.from({ length: MAX_HOME_DOTS }, () => {
    const dot = { isDisposed: false, setVisible: () => {} };
    withHomeDotLimit(dot, HomeDot.Ready).setVisible();
    return dot;
  });
  const isLit = () => client.isSeen("MainUIView", "mainBottom.MainUIChat.chatCom.img_red");
  const readAll = async () => {
    for (const curChannel of [world2, PrivateChat]) {
      await client.open("ChatView", { curChannel });
      await client.goHome();
    }
    await client.wait(0.5);
  };
  const { userid: playerId } = ModelManager.PlayerModel;
  const privateMessage = { playerId, serverId: 1, chatType: PrivateChat, shareType: 9, content: "在吗" };
  const fromPlayer = { playerId: 9, serverId: 1, name: "客" };
  const call = { chatType: world2, fromPlayer, content: "同心关", shareType: ChatShareType.Team };
  // Before the team dungeon is unlocked, a call for teammates shows no red dot.
  await readAll();
  ModelManager.ChatModel.reviceData(call);
  await client.wait(0.5);
  expect(isLit()).toBe(false);
  // The same call for teammates is made again below. With the dungeon unlocked it has to light the
  // dot, which it must not do above.
  await client.command("Chapters", opensAt.teamCopy + 1);
  ModelManager.ChapterModel.updateChapterData();
  await client.wait(1);
  await client.goHome();
  for (const speak of [
    () => friend.request("Chat_SendMessage", privateMessage),
    () => ModelManager.ChatModel.reviceData(call),
  ]) {
    // Reading both channels first makes the dot dark again, so the second message can't pass
    // thanks to the first one.
    await readAll();
    expect(isLit()).toBe(false);
    await speak();
    await client.wait(0.5);
    expect(isLit()).toBe(true);
  }
  await readAll();
  for (const dot of others) dot.isDisposed = true;
});

test("a private message shows a red dot, and opens a conversation that can be answered", async () => {
  const friend = await friendOf("oneHour2");
  await client.goHome();
  // Puts out a dot that earlier private messages may have left, so that the one expected below
  // comes from the new message.
  RedManager.updateValue("V_CHAT_PRIVATE_CHAT", false);
  const privateMessage = {
    playerId: ModelManager.PlayerModel.userid,
    serverId: 1,
    chatType: PrivateChat,
    shareType: 9,
  };
  await friend.request("Chat_SendMessage", { ...privateMessage, content: "下山喝茶" });
  await client.wait(0.5);
  expect(RedManager.getTips("M_CHAT")).toBe(true);
  ModuleUtil.openModule(ModuleId.Chat, true, { curChannel: PrivateChat });
  await client.screen("ChatView");
  await client.wait(1);
  expect([RedManager.getTips("M_CHAT"), client.text("ChatView", "sheet.privateChatItem")]).toEqual([
    false,
    expect.stringContaining("下山喝茶"),
  ]);
  // The label of the first row is kept and read again after each message. That works as long as
  // this friend's conversation stays in the first row.
  const { msgLabel } = client.find("ChatView", "sheet.privateChatItem.list_friend.0").ui;
  await friend.request("Chat_SendMessage", { ...privateMessage, content: "今晚的月亮真圆{/119}" });
  await client.wait(0.5);
  // The long text has to fit into the height of its label, and the minimum width makes sure that
  // it wasn't cut down to almost nothing.
  expect(msgLabel.textHeight).toBeLessThanOrEqual(msgLabel.height);
  expect(msgLabel.textWidth).toBeGreaterThan(150);
  await friend.request("Chat_SendMessage", { ...privateMessage, content: "{/301}" });
  await client.wait(0.5);
  expect(msgLabel.text).toBe("加油！");
  await client.tap("ChatView", "sheet.privateChatItem.list_friend.0");
  await say("就来");
  expect(friend.last("Chat_ChatMsg").infos).toMatchObject([{ content: "就来" }]);
  // Neither player has the lowest grade, which the chat shows if it doesn't know the real one.
  expect(seen()).not.toContain(Object.values(DynamicConfigData.t_Grade)[0].name);
  // Writes while the conversation with the first friend is open. The private channel is selected
  // at that moment, yet its dot has to light up, because this message is in another conversation.
  // Going back to the list shows it and puts the dot out.
  const other = await friendOf("oneHour3");
  await other.request("Chat_SendMessage", { ...privateMessage, content: "我也来" });
  await client.wait(0.5);
  expect(client.isSeen("ChatView", "sheet.channelList.3.img_red")).toBe(true);
  await client.tap("ChatView", "sheet.privateChatItem.btn_history");
  await client.wait(0.5);
  expect([
    client.isSeen("ChatView", "sheet.channelList.3.img_red"),
    client.text("ChatView", "sheet.privateChatItem").includes("我也来"),
  ]).toEqual([false, true]);
});

test("a tap on the picture beside a private message opens the player's profile instead of the conversation", async () => {
  // Needs the list of conversations that the previous test leaves open. The picture lies inside a
  // row that reacts to taps itself, so the tap must not reach the row as well.
  await client.tap("ChatView", "sheet.privateChatItem.list_friend.0.playerHead");
  await client.screen("PlayerInfoView");
  expect(client.isSeen("ChatView", "sheet.privateChatItem.list_friend")).toBe(true);
  await client.close("PlayerInfoView");
});

test("unread messages still have their red dots after a new login, and read ones have none", async () => {
  await client.goHome();
  const friend = await friendOf("oneHour2");
  // The order is world2, then private chat. After the first new login [false, true] means that
  // just the private message is unread, and after the second one it is the other way round.
  const unread = () =>
    [world2, PrivateChat].map((channel) =>
      RedManager.getTips(ModelManager.ChatModel.chanelInfo[channel]!.red),
    );
  const write = (chatType: ChatTypeI) =>
    friend.request("Chat_SendMessage", {
      playerId: ModelManager.PlayerModel.userid,
      serverId: 1,
      chatType,
      shareType: 9,
      content: "在吗",
    });
  // Both channels are read first, so a dot after the new login can only come from the message
  // written in between.
  for (const channel of [world2, PrivateChat]) await client.open("ChatView", { curChannel: channel });
  await client.goHome();
  await write(PrivateChat);
  await client.comeBack();
  await client.wait(1);
  expect(unread()).toEqual([false, true]);
  await client.open("ChatView", { curChannel: PrivateChat });
  await client.goHome();
  await client.wait(5);
  await write(world2);
  await client.comeBack();
  await client.wait(1);
  expect(unread()).toEqual([true, false]);
});

test("a blocked player's message shows no red dot", async () => {
  await client.goHome();
  const { ChatModel, FriendModel } = ModelManager;
  const lights = async () => {
    const fromPlayer = { playerId: 9, serverId: 1, name: "客" };
    RedManager.updateValue("V_CHAT_SCENEBOSS", false);
    ChatModel.reviceData({ chatType: ChatTypeI.SceneBoss, fromPlayer, content: "喂" });
    await client.wait(0.5);
    return RedManager.getTips("V_CHAT_SCENEBOSS");
  };
  // While this returns true, the sender counts as blocked. The second run repeats the same message
  // with false and has to light the dot, which shows that the block, and not something else, kept
  // it dark before.
  const relation = vi.spyOn(FriendModel, "checkReleasion").mockReturnValue(true);
  onTestFinished(() => relation.mockRestore());
  expect(await lights()).toBe(false);
  relation.mockReturnValue(false);
  expect(await lights()).toBe(true);
});

test("important news appear in the news ticker, but wait while a window or the chat is open", async () => {
  await client.goHome();
  client.sandbox.game.world.player(ModelManager.PlayerModel.userid)!.record.createdAt -= HOUR * 1000;
  const announceMilestone = () =>
    client.onServer((player) =>
      announce(MILESTONE_NEWS.chapter + 1, player, { values: [300], players: [player] }),
    );
  const isShown = () => client.isSeen("BroadcastView", "$walkView");
  // The ticker tests for the chat separately from other windows, so one view of each kind is
  // needed to cover its whole condition.
  for (const view of ["BagView", "ChatView"] as const) {
    await client.open(view);
    announceMilestone();
    await client.wait(1);
    expect(isShown()).toBe(false);
    await client.close(view);
    await client.wait(1);
    expect(isShown()).toBe(true);
  }
  expect([isShown(), client.text("BroadcastView")]).toEqual([true, expect.stringContaining("闯过了第300关")]);
  // The text moves at 150 pixels per second, so 15 seconds are enough for a way of 2250 pixels.
  // After that the ticker has nothing left to show and hides.
  await client.wait(15);
  expect(isShown()).toBe(false);
});

test("the news ticker continues at the same position after a window has interrupted it, and covers the whole chat preview on the dungeon page", async () => {
  const { ui } = await client.screen("BroadcastView");
  const { $walkView: ticker } = ui;
  await client.goHome();
  Dispatcher.dispatchEvent("update_chat_runMonkeyMsg", {
    chatType: World,
    content: "镇院钟响了三声，又有一位侠客闯过了第一百关。",
  });
  // In this time the text moves up to 1.5 * 150 = 225 pixels. That is well above the 60 allowed
  // below, so a text that started again from the right edge would be noticed.
  await client.wait(1.5);
  const before = ticker.ui.msgLabel.x;
  await client.open("BagView");
  await client.wait(2);
  await client.goHome();
  expect(Math.abs(ticker.ui.msgLabel.x - before)).toBeLessThan(60);
  await client.open("MainUICopyView");
  // The preview has another width on this page, and the ticker has to follow it while its text is
  // moving.
  const { width } = (await client.screen("MainUIView")).ui.mainBottom.ui.MainUIChat;
  expect([client.isSeen("BroadcastView", "$walkView"), ticker.width]).toEqual([true, width]);
  await client.goHome();
});

test("a sticker tapped twice is sent twice, even before the first reply", async () => {
  const friend = await friendOf("oneHour2");
  await client.goHome();
  const { PlayerModel, ChatModel } = ModelManager;
  for (let tap = 0; tap < 2; tap++)
    runAsTap(() => ChatModel.sendMsg(PlayerModel.userid, world2, "{/301}", 1));
  await client.wait(16);
  expect(receivedBy(friend, world2)).toEqual(["{/301}", "{/301}"]);
  // An empty map means that both stickers got their reply and neither is still waiting for one.
  expect(ChatModel.timeMsgIdMap).toEqual({});
});

test("the emoji panel closes when the player leaves a conversation, so that no sticker goes there by mistake", async () => {
  const friend = await friendOf("oneHour2");
  const { playerId } = friend.last("Login_PlayerData").baseData;
  const { ChatModel } = ModelManager;
  await client.goHome();
  await client.open("ChatView");
  ChatModel.openPrivateTab({ tabIndex: 2, name: "友", serverId: 1, playerId });
  await client.tap("ChatView", "sheet.btn_openEmoji");
  await client.wait(0.5);
  expect(client.isSeen("ChatView", "facePanel")).toBe(true);
  // Looks the tab up by its channel, so that the test doesn't depend on its place in the list. The
  // tap leads from the open conversation back to the list of conversations.
  const tab = ChatModel.chanelList.findIndex(({ channelType }) => channelType === PrivateChat);
  await client.tap("ChatView", `sheet.channelList.${tab}`);
  await client.wait(0.5);
  expect(client.isSeen("ChatView", "facePanel")).toBe(false);
});

test("the resend button of a sticker doesn't cover it, even if the row has shown a short text before", async () => {
  await client.goHome();
  await client.open("ChatView", { curChannel: world2 });
  await say("好");
  // This row was laid out for a short text. Drawing the sticker into the same row imitates a list
  // that reuses its rows, where positions from the earlier content could remain.
  const row = client.find("ChatView", "sheet.msgCom").ui.list.getRows().at(-1) as Part<"Chat/com_chatRight">;
  const [text] = own(world2).slice(-1);
  drawRow({ ...text, content: "{/301}" }, row);
  const { btn_reSend, faceLoader } = row.ui;
  expect(btn_reSend.x + btn_reSend.width).toBeLessThan(faceLoader.x);
});

test("markup in other players' names and messages is shown as plain text everywhere", async () => {
  const friend = await friendOf("oneHour2");
  const player = client.sandbox.game.world.player(friend.last("Login_PlayerData").baseData.playerId)!;
  const { name: usual } = player;
  // Name and text contain tags in square and in angle brackets, so a label that understood either
  // kind would swallow part of them.
  const [name, words] = ["[b]<i>", "<a href='1'>[size=90]x"];
  player.name = name;
  // Replaces the file's own say within this test: here the friend writes, by a direct request. The
  // playerId stays 0 for a channel without a partner.
  const say = (chatType: ChatTypeI, playerId = 0) =>
    friend.request("Chat_SendMessage", { playerId, serverId: 1, chatType, shareType: 9, content: words });
  await client.goHome();
  await say(World);
  await client.wait(1);
  // The preview and the list of conversations shorten the text, so just its beginning is compared:
  // the first 4 characters here, and the first 9 followed by dots further down. The chat window
  // has to show it whole.
  expect(client.text("MainUIView")).toContain(`${name}:${words.slice(0, 4)}`);
  await say(PrivateChat, ModelManager.PlayerModel.userid);
  await client.open("ChatView");
  await client.wait(0.5);
  expect(seen()).toContain(words);
  expect(seen()).toContain(name);
  await client.tap("ChatView", "sheet.channelList.3");
  await client.wait(0.5);
  expect(client.text("ChatView", "sheet.privateChatItem")).toContain(`${name} ${words.slice(0, 9)}...`);
  await client.goHome();
  client.sandbox.game.world.player(ModelManager.PlayerModel.userid)!.record.createdAt -= HOUR * 1000;
  client.onServer((one) => announce(MILESTONE_NEWS.chapter + 1, one, { values: [9], players: [player] }));
  await client.wait(2);
  expect(client.text("BroadcastView")).toContain(`[${name}]闯过了第9关`);
  // The sandbox and its players are shared with the later tests, so the usual name is put back,
  // and the wait lets the news leave the ticker.
  player.name = usual;
  await client.wait(10);
});

test("the Enter key sends the typed chat message", async () => {
  await client.goHome();
  const { sheet } = (await client.open("ChatView", { curChannel: world2 })).ui;
  await client.type("ChatView", "sheet.msgInput", "一键就好");
  // Calls what the input runs when its text is submitted, so no key event has to be imitated.
  sheet.ui.msgInput.ui.txt_input.submitted();
  await client.wait(0.5);
  expect(own(world2).at(-1)?.content).toBe("一键就好");
  expect(ModelManager.ChatModel.getCurinputTextStr()).toBe("");
});

test("from the next day on, the time above a chat message includes the date", async () => {
  // A fixed time zone makes midnight and the written date the same on every machine.
  vi.stubEnv("TZ", "Asia/Shanghai");
  onTestFinished(() => void vi.unstubAllEnvs());
  // Starts 30 seconds before midnight. The message is written on that day, and skipping a minute
  // later leads to about half a minute after midnight, when the same message needs its date.
  await skipToTimeOfDay(client, DAY - 30);
  await client.open("ChatView");
  await say("今日事");
  const date = /\d{4}-\d\d-\d\d \d\d:\d\d/;
  expect(seen()).not.toMatch(date);
  await client.goHome();
  await client.skip(MINUTE);
  await client.open("ChatView");
  expect(seen()).toMatch(date);
});

test("a female player without a picture of her own has the same default picture in chat and rankings", async () => {
  await client.goHome();
  ModelManager.PlayerModel.reqModifySex(SexType.Female, () => {});
  await client.wait(1);
  // The picture on the home screen is the reference. It is read after the change has had time to
  // arrive, and the ones in the chat and in the ranking have to match it.
  const { url } = client.find("MainUIView", "MainUIAvatar.avatar.heroCell.iconLoader");
  await client.open("ChatView", { curChannel: world2 });
  await say("炉火正旺");
  const { playerHead } = client.find("ChatView", "sheet.msgCom.list").getRows().at(-1)!.ui;
  const beside = playerHead.ui.iconLoader.url;
  await client.open("PublcRankView", { type: RankType.GuildCopyDamage });
  await client.wait(1);
  const below = client.find("PublcRankView", "myRankItem.headItem.iconLoader").url;
  expect([beside, below]).toEqual([url, url]);
  await client.goHome();
});

test("choosing an emoji for which the chat message has no room left shows a toast", async () => {
  await client.goHome();
  await client.open("ChatView", { curChannel: world2 });
  // Each code such as {/101} takes 6 characters. Six of them make 36 and are accepted, while the
  // seventh would make 42 and has to be refused as a whole, not cut off.
  for (let face = 0; face < 7; face++) Dispatcher.dispatchEvent("update_chatFace", 101);
  await client.wait(0.1);
  const typed = ModelManager.ChatModel.getCurinputTextStr();
  expect([typed, client.text().includes("聊天内容太长")]).toEqual(["{/101}".repeat(6), true]);
  // The typed text is kept in the model, so it is cleared here to leave nothing for the next
  // tests.
  ModelManager.ChatModel.setCurinputTextStr("");
});

// String.trim removes none of these characters, although they look empty. A check that relied on
// it alone would send a message without visible content.
test.each([
  ["a Hangul filler", "\u3164"],
  ["a Braille blank", "\u2800"],
  ["a zero-width space", "\u200b"],
])("%s alone isn't sent", async (_what, text) => {
  await client.goHome();
  // After the previous message the player has to wait.
  await client.wait(15);
  await client.open("ChatView", { curChannel: world2 });
  const before = own(world2).length;
  await client.type("ChatView", "sheet.msgInput", text);
  await client.tap("ChatView", "sheet.sendBtn");
  expect(own(world2)).toHaveLength(before);
});

test("an earlier message that arrives after newer ones is listed before them", () => {
  const { ChatModel } = ModelManager;
  const at = (minutes: number) => ({
    chatType: ChatTypeI.Guild,
    content: `${minutes}`,
    receiveMs: 1e12 + minutes * 60_000,
  });
  // The whole list is compared below, so the channel has to start empty.
  ChatModel.clearCuildIChat();
  // The first batch is out of order itself, and the second one belongs in the middle of it.
  // Neither appending nor prepending a batch would give the expected order.
  ChatModel.takeHistory([{ infos: [at(3), at(1)] }]);
  ChatModel.takeHistory([{ infos: [at(2)] }]);
  expect(ChatModel.listOf(ChatTypeI.Guild).map(({ content }) => content)).toEqual(["1", "2", "3"]);
});

test("a double tap that sends a message doesn't say that the player has to wait before writing", async () => {
  // A new player hasn't written anything yet, so the first tap isn't held up by the pause after an
  // earlier message, and the count of own messages starts at 0.
  await client.enterNew("oneHour");
  await client.open("ChatView");
  await client.type("ChatView", "sheet.msgInput", "茶");
  // Makes the next tap count twice. It is switched off right after that, because the client is
  // shared and later taps would be doubled too.
  client.tapsTwice = true;
  await client.tap("ChatView", "sheet.sendBtn");
  client.tapsTwice = false;
  await client.wait(0.5);
  expect([own(World).length, client.text()]).toEqual([
    1,
    expect.not.stringContaining(DynamicConfigData.Desc.chat_need_rename3),
  ]);
});

test("the chat's settings keep a change although they are opened again before the reply", async () => {
  // Nothing is sent, so no reply can confirm the change. When the window opens again, it has to
  // take the new value from the client's own state.
  const request = vi.spyOn(RPCReq, "sendNow").mockReturnValue();
  onTestFinished(() => request.mockRestore());
  const isOn = async () => {
    await client.open("ChatSettingView");
    return client.find("ChatSettingView", "btn_choose1").selected;
  };
  const before = await isOn();
  await client.tap("ChatSettingView", "btn_choose1");
  await client.close("ChatSettingView");
  expect(await isOn()).toBe(!before);
});
