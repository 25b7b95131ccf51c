/*
 * Lets two accounts meet in one sandbox: `client` has the game's windows, while `friend` just
 * sends requests and keeps what the server pushes. What one of them does is checked on the other's
 * side, in a window or model of the client or in the last message the friend got. The tests build
 * on each other and must run in this order: the first connects the friend, the duel gives him the
 * name that the garden test expects, and the last one looks for the friendship made at the start.
 * `goHome` at the end of a test leaves the main screen for the next.
 */
import { expect, test } from "vitest";
import {
  type ChatMessage,
  ChatShareType,
  ChatTypeI,
  DynamicConfigData,
  GuildHelpType,
  ModelManager,
  RelationshipType,
  serverTime,
  TestType,
} from "#game";
import { GameClient } from "../sandbox/servers/testClient";
import { openBossFight } from "../src/GamePackage/Game/Modules/SceneBoss/testing";
import { playing } from "./client";
import { DAY, MINUTE } from "./driver/ClientDriver";

const client = playing("everything1");
/**
 * Set by the first test and replaced in the guild test, so no test here can run without those
 * before it.
 */
let friend: GameClient;
const ownId = () => ModelManager.PlayerModel.userid;
/**
 * Taken from the message that the friend gets on entering, so it can't be used before
 * `friend.enter`.
 */
const friendId = () => friend.last("Login_PlayerData").baseData.playerId;
const { ApplyFriend, Friend, SendHeart } = RelationshipType;
const TEAM_COPY = 5;
const SCENE_ID = 1;

test("two players find each other in the chat and become friends", async () => {
  friend = new GameClient(client.sandbox);
  // The server comes from the client's own login, so that both players are on the same one.
  await friend.enter("everything2", ModelManager.LoginModel.getUnitServerId());
  await client.stopFighting();
  await friend.request("Chat_SendMessage", {
    chatType: ChatTypeI.World,
    shareType: 9,
    content: "今晚有人一起喝茶吗",
  });
  await client.wait(1);
  // Leaves out the last character of the message, so this also passes if the main window cuts off
  // the end.
  expect(client.text("MainUIView")).toContain("今晚有人一起喝茶");

  const changeRelationship = (shipType: RelationshipType) =>
    friend.request("Relationship_AddOrDelete", { shipType, playerId: ownId(), add: true });
  await changeRelationship(ApplyFriend);
  await client.open("FriendMainView", { page: "FriendApplyView" });
  await client.until(() => client.isSeen("FriendApplyView", "list_info.0.btn_add_friend"), "an application");
  await client.tap("FriendApplyView", "list_info.0.btn_add_friend");
  await client.wait(1);
  // Sent after the client has accepted the application, as the heart is looked for in the row of a
  // friend.
  await changeRelationship(SendHeart);
  await client.tap("FriendMainView", "tabBar.0");
  await client.wait(1);
  expect(client.isSeen("FriendGameView", "list_info.0.heart")).toBe(true);
  await client.goHome();
});

test("two players fight a duel in the arena, and both see it in their records", async () => {
  const [name, LIST, MAX_SECONDS] = ["赶路的茶客", "ArenaSelectBattleView", 120];
  // Comes before the list of opponents is opened, since the row is found by this name.
  await friend.request("Player_Rename", { name });
  await client.open("ArenaMainView", { page: "SingleArenaView" });
  await client.tap("SingleArenaView", "btn_go");
  await client.screen(LIST);
  // Gives undefined if the friend isn't among the five rows. Row 0 is a valid result, so the loop
  // below has to compare with undefined.
  const friendRow = () =>
    [0, 1, 2, 3, 4].find((row) => client.text(LIST, `list_rank.${row}.txt_name`) === name);
  for (let looks = 0; looks < 3 && friendRow() === undefined; looks++) {
    await client.tap(LIST, "btn_refresh");
    await client.wait(1.5);
  }
  await client.tap(LIST, `list_rank.${friendRow()}.btn_battle`);
  await client.until(() => client.isSeen("ArenaResultView", "btn_ok"), "the result", MAX_SECONDS);
  await client.tap("ArenaResultView", "btn_ok");
  const reply = await friend.request("SingleArena_QueryBattleRecord");
  // The first record is the duel just fought. Without one, the destructuring throws and the test
  // ends here.
  const [{ players, recordId }] = reply?.body.records ?? [];
  // The players are keyed 1 and 2, with the challenger first. What one gains the other loses: 12
  // for the client goes with -12 for the friend.
  expect([players[1].playerId, players[1].score]).toEqual([ownId(), -players[2].score]);
  await friend.request("Battle_GetBattleRecord", { recordId });
  // The recorded result is from the challenger's view, so it must be true exactly if his score
  // went up.
  expect(friend.last("Battle_BattleRecordData").battleInfo.result).toBe(players[1].score > 0);
  await client.goHome();
});

test("one player steals from the other's garden and is caught", async () => {
  // Asked by the friend. Without an id it is his own garden, which is how his record is read at
  // the end.
  const garden = async (playerId?: number): Promise<Records["ManorInfo"]> =>
    (await friend.request("DrugManor_QueryDrugManor", { playerId }))?.body.info;
  const { land = [] } = await garden(ownId());
  const now = serverTime();
  // A bed with a plant whose time has passed on the server's clock; a missing `sec` counts as 0
  // and so as long past. The account must have such a bed, as `ripe.id` would throw otherwise.
  const ripe = land.find(({ plantId, sec = 0, num, playerInfo }) => {
    return plantId && sec < now && !num && !playerInfo;
  })!;
  // Opened before the theft, so the window has to learn of it while it is showing.
  await client.open("ManorView");
  await friend.request("DrugManor_StealDrug", { playerId: ownId(), id: ripe.id });
  await client.wait(1);
  await client.tap("ManorView", `land.landItem_${ripe.id as 6}.ground`);
  expect(client.text("PlantStealingView", "win.txt_playerName")).toBe("赶路的茶客");
  await client.tap("PlantStealingView", "win.btn_fight");
  const { paramObj } = await client.screen("ManorFightView");
  // The two players are equally strong, so let the garden's owner win.
  await client.wait(8);
  const { heroRightCampQueue } = paramObj!.battleObj.battleUtil;
  // Loops over a copy, because the queue may change while its members are struck down.
  for (const thief of [...heroRightCampQueue.getAllObj()]) thief.onCrush();
  await client.until(() => !client.visibleViews().includes("ManorFightView"), "the fight's end", 120);
  await client.wait(1);
  const { record: theirs = [] } = await garden();
  const newest = ModelManager.ManorModel.getLogRecord()[0];
  const [DROVE_AWAY, WAS_DRIVEN_AWAY] = [6, 5];
  // The same event has a different number on each side: 6 in the owner's record, 5 in the thief's.
  // Each entry names the other player.
  expect([newest.id, theirs[0].id]).toEqual([DROVE_AWAY, WAS_DRIVEN_AWAY]);
  expect([newest.name, theirs[0].playerId]).toEqual(["赶路的茶客", ownId()]);
  await client.goHome();
});

test("two players meet in a team room", async () => {
  const { CopyModel, TeamCopyModel } = ModelManager;
  // The room must be open first, since the friend joins it by the client's id.
  TeamCopyModel.openRoom(CopyModel.getNextLevel(TEAM_COPY));
  await client.screen("TeamReadyView");
  await friend.request("Team_Join", { copyType: TEAM_COPY, playerId: ownId(), level: 1 });
  await client.until(() => TeamCopyModel.members[1], "the friend before the gate");
  await friend.request("Team_Leave", {});
  await client.close("TeamReadyView");
});

test("two players fight a world boss together, and both get the reward", async () => {
  await friend.request("SceneBoss_EnterScene", { sceneId: SCENE_ID, pos: { x: 600, y: -1300 } });
  const { rebornTimes = [] } = await client.request("SceneBoss_GetRebornTimes", { sceneId: SCENE_ID });
  // Takes the first boss without a time of rebirth, that is, one that is alive now.
  const bossIndex = rebornTimes.find(({ value }) => !value)!.key;
  await openBossFight(client, bossIndex);
  // Comes before the damage, and after the client has joined, so that both take part in the fight
  // when the boss falls.
  await friend.request("SceneBoss_StartFight", { bossIndex });
  await friend.request("SceneBoss_SubHp", { subHp: 1e9 });
  // If others have damaged the boss before, it may die at once.
  const hasFallen = () => client.isSeen("SceneBossWinView");
  // Splitting at a name gives one piece more than there are names: two on the board make three
  // pieces, so 3 - 1 = 2.
  const names = () => client.text("SceneBossBattleView", "com2.lstRank").split("无名少侠").length - 1;
  await client.until(() => hasFallen() || names() === 2, "both of them on the board");
  const { _args: own } = await client.until(
    () => hasFallen() && client.screen("SceneBossWinView"),
    "the boss to die",
    120,
  );
  // The friend has no window for the result, so the latest push with it is used.
  const theirs = friend.pushes.findLast(({ name }) => name === "SceneBoss_SyncBossResult")?.body;
  // A missing reward also gives false, because undefined > 0 is false.
  expect([own.reward, theirs?.reward].map((reward) => reward?.length > 0)).toEqual([true, true]);
  expect(own.rank).not.toBe(theirs?.rank);
  await client.close("SceneBossWinView");
  await client.goHome();
});

test("one player founds a guild and accepts the other", async () => {
  const { GuildModel } = ModelManager;
  const FREE_AT_ONCE = 2;
  // A new connection under the same name as before. The remaining tests use this one, and the last
  // closes it.
  friend = new GameClient(client.sandbox);
  await friend.enter("everything2", ModelManager.LoginModel.getUnitServerId());
  // The account may already be in a guild, which would keep it from founding one. The friend does
  // the same below before he applies.
  await client.request("Guild_LeaveGuild", {});
  await client.command("Guild", FREE_AT_ONCE);
  await client.open("GuildListView");
  await client.tap("GuildListView", "gate.btn_create");
  await client.type("GuildCreateView", "input_name", "望月楼");
  await client.tap("GuildCreateView", "btn_create");
  await client.screen("GuildMainView");
  // The id that the friend applies with is read from the client's model, so the new guild must
  // have arrived there first.
  await client.until(() => client.text("GuildMainView").includes("望月楼"), "the new guild's name");
  GuildModel.reqChangeJoin({ type: 1, lvId: 1 });
  await client.wait(1);

  await friend.request("Guild_LeaveGuild", {});
  await friend.request("Test_Cmd", { type: TestType.Guild, value1: FREE_AT_ONCE });
  await friend.request("Guild_JoinGuildReq", { id: GuildModel.getGuildId() });
  await client.tap("GuildMainView", "cmp.btn_home");
  await client.tap("GuildInfoView", "btn_managment");
  await client.tap("GuildInfoView", "menu.menulist.2");
  await client.tap("GuildApplyView", "applyList.0.btn_agree");
  await client.wait(1);
  expect(friend.last("Guild_SyncPlayerGuildInfo").guild.name).toBe("望月楼");
  await client.goHome();
});

test("each of two players helps the other in the guild", async () => {
  const { GuildModel, EquipModel } = ModelManager;
  const [helpId, level, paid] = [GuildHelpType.Furnace, 20, 4];
  const { consumeStage } = DynamicConfigData.t_FurnaceUp[level];

  await client.command("FurnaceLevelUp", level);
  await client.give("Gold", 1e15);
  await client.open("StoveUpgradeView");
  // The upgrade has as many stages as the table says for this level, and each has to be bought
  // before it can start.
  for (let stage = 0; stage < consumeStage; stage++) await client.tap("StoveUpgradeView", "btn_Buy");
  await client.tap("StoveUpgradeView", "btnUp");
  await client.tap("StoveUpgradeView", "btn_sharehelp");
  await client.wait(1);
  // Noted before the friend helps, as help moves the end of the upgrade forward.
  const before = EquipModel.getFurnaceInfo().upTime ?? 0;
  const helpRequest = {
    playerId: ownId(),
    helpValue: { [helpId]: { helpId, status: [{ key: level, value: 1 }] } },
  };
  expect(friend.last("Chat_ChatMsg").infos[0].shareParams).toEqual([helpId, level, ownId()]);
  await friend.request("Guild_Help", { helpMap: {}, helpList: { [ownId()]: helpRequest } });
  await client.wait(1);
  // `upTime` is in milliseconds and `MINUTE` in seconds, hence the 1000. A missing `upTime` counts
  // as 0, so an upgrade that is already finished passes too.
  expect(before - (EquipModel.getFurnaceInfo().upTime ?? 0)).toBeGreaterThanOrEqual(2 * MINUTE * 1000);
  await client.goHome();

  // Now the other way round: the friend takes the same steps by request, and the client helps
  // through the window.
  await friend.request("Test_Cmd", { type: TestType.FurnaceLevelUp, value1: level });
  for (let stage = 0; stage < consumeStage; stage++) await friend.request("Furnace_UpStage");
  await friend.request("Furnace_LevelUp");
  const end = (await friend.request("Furnace_GetInfo"))?.body.furnace.upTime;
  await friend.request("Chat_SendMessage", {
    chatType: ChatTypeI.Guild,
    content: "公会求助",
    shareType: ChatShareType.GuildHelpShare,
    shareParams: [helpId, level, 0],
  });
  await client.open("GuildMainView");
  await client.tap("GuildMainView", "cmp.btn_home");
  await client.tap("GuildInfoView", "btn_help");
  const isFriends = ({ fromPlayer }: ChatMessage) => fromPlayer?.playerId === friendId();
  // Others may have asked for help as well, so the row is found by the friend's id.
  const row = GuildModel.helpData.findIndex(isFriends);
  const merit = client.money("GuildSci");
  await client.tap("GuildHelpView", `list.${row}.btn_help`);
  await client.wait(1);
  expect(friend.last("Furnace_InfoChange").furnace.upTime).toBeLessThan(end);
  // Helping pays the helper: the client's own balance must have grown by exactly 4.
  expect(client.money("GuildSci") - merit).toBe(paid);
  await client.goHome();
});

test("after three weeks away the player still has the friend, and no mail comes twice", async () => {
  await friend.close();
  await client.comeBack(21 * DAY);
  const { FriendModel } = ModelManager;
  await client.open("FriendMainView");
  await client.until(() => FriendModel.getPlayerKeyList(Friend).length > 0, "the friend");
  const { mailList = [] } = await client.request("Mail_GetMail", { page: 1 });
  // A set compares objects by identity but strings by value, so each mail becomes a string of its
  // kind, its contents and its time. Two equal strings are one letter that came twice.
  const letters = mailList.map(({ confId, contentParam, createTime }) =>
    JSON.stringify([confId, contentParam, createTime]),
  );
  // An empty mailbox would pass the next check without proving anything.
  expect(letters.length).toBeGreaterThan(0);
  expect(new Set(letters).size).toBe(letters.length);
});
