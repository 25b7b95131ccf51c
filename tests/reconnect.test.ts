/*
 * Cuts the connection at awkward moments and checks that the player neither sees something twice
 * nor loses a reward. Each test hands `cutAfter` an action and a wait for its effect; all
 * connections are dropped only after that wait, and four seconds later the test goes on and judges
 * the screen. The tests share one client, which gets a new player that isn't fighting before each
 * of them.
 */
import { beforeEach, expect, test } from "vitest";
import { ChatTypeI, ModelManager } from "#game";
import { itemAmount, showReward } from "#rules";
import { GameClient } from "../sandbox/servers/testClient";
import { FIGHT_TIMEOUT_SECONDS } from "../src/GamePackage/Game/Modules/Battle/endFightForTests";
import { playing } from "./client";

const client = playing("everything", { tolerated: [/^Unknown session/] });
const TICKET = 55_005;

beforeEach(async () => {
  await client.enterNew("everything");
  await client.stopFighting();
  await client.wait(2);
});

/** Returns when the connection is restored. */
async function cutAfter(trigger: () => unknown, waitForReceipt: () => Promise<unknown>) {
  await trigger();
  await waitForReceipt();
  client.sandbox.game.disconnectAll();
  await client.wait(4);
}

test("a chat message appears once, even if the connection was cut right after it", async () => {
  const friend = await new GameClient(client.sandbox).enter(
    "everythingFriend",
    ModelManager.LoginModel.getUnitServerId(),
  );
  const message = "晚上好呀各位";
  await cutAfter(
    () => friend.request("Chat_SendMessage", { chatType: ChatTypeI.World, shareType: 9, content: message }),
    () => client.wait(0.3),
  );
  await client.open("ChatView");
  await client.wait(1);
  // Splitting at the message gives one piece more than there are copies of it: 2 pieces mean one
  // copy, 3 would mean that it was repeated and 1 that it was lost.
  expect(client.text("ChatView", "sheet.msgCom").split(message)).toHaveLength(2);
  await client.close("ChatView");
});

test("a reward window that the player has closed doesn't open again after a short loss of the connection", async () => {
  await cutAfter(
    () => client.onServer((player) => showReward(player, [itemAmount(TICKET, 3)])),
    () => client.takeReward(),
  );
  expect(client.visibleViews()).toEqual(["MainUIView"]);
});

test("a team whose connection was cut when the fight began can still win it, and gets the reward", async () => {
  await client.open("MainUICopyView");
  ModelManager.TeamCopyModel.openRoom(1);
  await client.screen("TeamReadyView");
  await client.tap("TeamReadyView", "btn_random");
  await client.until(() => ModelManager.TeamCopyModel.members.every((member) => member?.ready), "mates", 20);
  await cutAfter(
    () => client.tap("TeamReadyView", "actions.btn_battle"),
    () => client.screen("TeamCopyFightView"),
  );
  await client.until(() => !client.isSeen("TeamCopyFightView"), "the end", FIGHT_TIMEOUT_SECONDS);
  await client.wait(1);
  expect(client.visibleViews()).toContain("TeamCopySucessView");
});
