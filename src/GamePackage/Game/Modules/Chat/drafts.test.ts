/*
 * Checks what becomes of a half-written chat message when other windows come up, and that emojis
 * are deleted as a whole. The tests with windows share one client and run in order, so the first
 * three finish by closing the chat or going home, which gives the next one a clean start. The last
 * test calls the text function directly and needs no window.
 */
import { expect, test } from "vitest";
import { ChatTypeI, deleteWholeEmoji, ModelManager, ModuleId, ModuleUtil } from "#game";
import { GameClient } from "../../../../../sandbox/servers/testClient";
import { playing } from "../../../../../tests/client";

const client = playing("everything");
const HALF = "写到一半";
const typed = () => client.text("ChatView", "sheet.msgInput");

test("a half-written chat message is still there after the power saving screen", async () => {
  await client.open("ChatView");
  await client.type("ChatView", "sheet.msgInput", HALF);
  await client.open("PowerSavingView");
  expect(client.isSeen("ChatView")).toBe(false);
  await client.close("PowerSavingView");
  await client.wait(0.5);
  expect(client.isSeen("ChatView")).toBe(true);
  expect(typed()).toContain(HALF);
  await client.close("ChatView");
});

test("a window that opens by itself waits behind the chat until the player has closed it", async () => {
  await client.open("ChatView");
  await client.type("ChatView", "sheet.msgInput", HALF);
  // Opened while the chat is in front: the draft must remain readable now, and the window may only
  // appear after the tap on the back button.
  await client.open("DreamlandRankView", { status: 0 });
  expect(typed()).toContain(HALF);
  await client.tap("ChatView", "sheet.btn_back");
  expect(client.visibleViews()).toEqual(["DreamlandRankView"]);
  await client.goHome();
});

test("a window that the player opens from the chat takes its place, also the second time", async () => {
  // The first round leaves a chat that was interrupted by a window, and the second one starts from
  // that state.
  for (const _time of [1, 2]) {
    await client.open("ChatView");
    await client.tap("ChatView", "sheet.channelList.1");
    await client.open("SummonMainView");
    expect(client.visibleViews()).toEqual(["SummonMainView"]);
    await client.goHome();
  }
});

test("a private message interrupted by a window is still there when the chat opens again, but not after the player has closed the chat", async () => {
  // A second player is needed to write first, so that the conversation has a message to find and
  // tap. Its `shareType` of 9 is the value of `WORDS`, a message without a share.
  const friend = await new GameClient(client.sandbox).enter(
    "everything2",
    ModelManager.LoginModel.getUnitServerId(),
  );
  const { playerId } = friend.last("Login_PlayerData").baseData;
  await friend.request("Chat_SendMessage", {
    playerId: ModelManager.PlayerModel.userid,
    serverId: 1,
    chatType: ChatTypeI.PrivateChat,
    shareType: 9,
    content: "在吗",
  });
  await client.open("ChatView");
  ModelManager.ChatModel.openPrivateTab({ tabIndex: 2, name: "友", serverId: 1, playerId });
  await client.wait(1);
  await client.type("ChatView", "sheet.msgInput", HALF);
  const message = client.find("ChatView", "sheet.msgCom.list").getRows().at(-1)!;
  await client.tap(message.getChild("msgLabel")!);
  await client.open("BagView");
  expect(client.isSeen("ChatView")).toBe(false);
  await client.goHome();
  // Asks for the world channel on purpose. After an interruption, the private conversation and its
  // draft must come back nevertheless.
  const openFromHome = () => ModuleUtil.openModule(ModuleId.Chat, true, { curChannel: ChatTypeI.World });
  openFromHome();
  await client.screen("ChatView");
  await client.wait(0.5);
  expect([typed(), client.text("ChatView", "sheet.msgCom")]).toEqual([HALF, expect.stringContaining("在吗")]);
  // Here the player closes the chat, unlike the interruption above, so the draft must be gone at
  // the next opening.
  await client.tap("ChatView", "sheet.btn_back");
  openFromHome();
  await client.screen("ChatView");
  expect(typed()).not.toContain(HALF);
});

// In the second case the edit removed only the opening brace of the last emoji, and the remainder
// "/104}" has to go too, while the first emoji stays. The third and fourth cases leave the emoji
// whole, so nothing more may be deleted. In the last one, a loose brace before an emoji is removed
// without harming it.
test.each([
  ["茶{/104}", "茶{/104", "茶"],
  ["{/104}茶{/104}", "{/104}茶/104}", "{/104}茶"],
  ["{/104}茶", "{/104}", "{/104}"],
  ["{/104}茶", "{/104}茶汤", "{/104}茶汤"],
  ["茶{/104}", "", ""],
  ["{{/104}", "{/104}", "{/104}"],
])(
  "deleting a part of an emoji deletes all of it: after an edit from %s to %s, the text is %s",
  (before, after, expected) => {
    expect(deleteWholeEmoji(before, after)).toBe(expected);
  },
);
