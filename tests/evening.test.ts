/** Two people on one sandbox spend an evening together, then one of them is away for three weeks. */
import { expect, test } from "vitest";
import { ChatTypeI, ModelManager, RelationshipType } from "#game";
import { GameClient } from "../sandbox/servers/testClient";
import { playing } from "./client";
import { DAY } from "./visitor/Visitor";

const client = playing("everything1");
/**
 * Set by the first test and closed by the second, so the tests only work together and in this
 * order.
 */
let friend: GameClient;
/**
 * A function, so that the id is read when a request is made and not while the module loads.
 */
const own = () => ModelManager.PlayerModel.userid;
const { ApplyFriend, Friend, SendHeart } = RelationshipType;
const GATE = 5;

test("they find each other in the chat and become friends", async () => {
  friend = new GameClient(client.sandbox);
  await friend.enter("everything2", ModelManager.LoginModel.getUnitServerId());
  await client.stopFighting();
  await friend.ask("Chat_SendMessage", {
    ...{ chatType: ChatTypeI.World, shareType: 9 },
    content: "今晚有人一起喝茶吗",
  });
  await client.pass(1);
  // The message without its last character, so a display that cuts off only that one passes too.
  expect(client.text("MainUIView")).toContain("今晚有人一起喝茶");

  const deal = (shipType: RelationshipType) =>
    friend.ask("Relationship_AddOrDelete", { shipType, playerId: own(), add: true });
  await deal(ApplyFriend);
  await client.open("FriendMainView", { page: "FriendApplyView" });
  // The application reaches the client through the server, so the row has to appear before it can
  // be tapped.
  await client.until(() => client.isSeen("FriendApplyView", "list_info.0.btn_add_friend"), "an application");
  await client.tap("FriendApplyView", "list_info.0.btn_add_friend");
  await client.pass(1);
  await deal(SendHeart);
  await client.tap("FriendMainView", "tabBar.0");
  await client.pass(1);
  expect(client.isSeen("FriendGameView", "list_info.0.heart")).toBe(true);
  await client.goHome();
});

test("they stand in one room before the gate", async () => {
  const { CopyModel, TeamCopyModel } = ModelManager;
  TeamCopyModel.openRoom(CopyModel.getNextLevel(GATE));
  await client.screen("TeamReadyView");
  await friend.ask("Team_Join", { copyType: GATE, playerId: own(), level: 1 });
  // Index 1 is filled once the room has a second member. Without this wait, the friend could leave
  // before the client has seen the join.
  await client.until(() => TeamCopyModel.members[1], "the friend before the gate");
  await friend.ask("Team_Leave", {});
  await friend.close();
  await client.close("TeamReadyView");
});

test("after three weeks away the friend is still there, and no letter comes twice", async () => {
  await client.comeBack(21 * DAY);
  const { FriendModel } = ModelManager;
  await client.open("FriendMainView");
  await client.until(() => FriendModel.getPlayerKeyList(Friend).length > 0, "the friend");
  const { mailList = [] } = await client.ask("Mail_GetMail", { page: 1 });
  // Letters count as the same only if template id, parameters and creation time all agree.
  const letters = mailList.map(({ confId, contentParam, createTime }) =>
    JSON.stringify([confId, contentParam, createTime]),
  );
  // With an empty mailbox the next comparison would pass as 0 = 0 and prove nothing.
  expect(letters.length).toBeGreaterThan(0);
  // Three letters with one repeated give a set of 2 against a length of 3, which fails.
  expect(new Set(letters).size).toBe(letters.length);
});
