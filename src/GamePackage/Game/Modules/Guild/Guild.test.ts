/*
 * Plays through the guild features with one simulated client, whose account, guild and open
 * windows carry over from test to test, so the order of the tests matters. The first test also
 * creates `leader`, a second client that accepts the player into its guild, later removes them,
 * and then joins the guild that the player founds. Further on, a new account replaces the
 * player's. The checks read what the client displays, what its models hold or, through `onServer`,
 * what the server has stored.
 */
import { expect, test } from "vitest";
import { ViewManager } from "#core";
import {
  ChatTypeI,
  DynamicConfigData,
  GuildPosition,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RedManager,
} from "#game";
import { guildOf, guilds, maxMembers, memberCount } from "../../../../../sandbox/features/Guild/guilds";
import { GameClient } from "../../../../../sandbox/servers/testClient";
import { HOUR, playing } from "../../../../../tests/client";
import { checkNameLength } from "./joinOrCreateGuildViews";

const client = playing("oneHour");
const model = () => ModelManager.GuildModel;
/**
 * Goes by the start of the name, so `ChatView` and `AlertView` don't count as guild windows.
 */
const guildWindows = () => client.visibleViews().filter((name) => name.startsWith("Guild"));
/** For the test command "Guild": ends the waiting time before joining another guild. */
const FREE_AT_ONCE = 2;
/**
 * Set by the first test; the later tests that use it depend on that one.
 */
let leader: GameClient;

test("a refused applicant can apply again at once, and enters the guild as soon as an officer accepts them", async () => {
  await client.command("Chapters", 37);
  // The test command doesn't tell the client how many chapters it has won; the login does.
  await client.comeBack();
  await client.stopFighting();
  leader = new GameClient(client.sandbox);
  await leader.enter("everything2", ModelManager.LoginModel.getUnitServerId());
  // The server's own object for the leader's account, found by the id that the leader received at
  // login.
  const officer = client.sandbox.game.world.player(leader.last("Login_PlayerData").baseData.playerId)!;
  // Written straight into the server's data, because the leader needs an officer's rights to
  // answer applications here and to remove the player in a later test.
  officer.inTransaction(() => (guildOf(officer)!.members[officer.id].position = GuildPosition.Manager));
  // With type 1, joining takes an application. With type 0, as in the guild founded further below,
  // players enter directly.
  await leader.request("Guild_SetGuildInfo", { joinInfo: { type: 1, lvId: 1 } });
  await client.open("GuildListView");
  // Applies with a double tap. The second tap must not produce the message that the player has
  // already applied, so both texts are checked.
  const apply = async () => {
    client.tapsTwice = true;
    await client.tap("GuildListView", "gate.guildList.0.btn_join");
    client.tapsTwice = false;
    await client.wait(1);
    expect(client.text()).toContain("申请已发送");
    expect(client.text()).not.toContain("已申请");
  };
  await apply();
  // Type 2 refuses the application; type 1, further below, accepts it.
  await leader.request("Guild_ApplyOperate", { id: ModelManager.PlayerModel.userid, type: 2 });
  await client.wait(3);
  await apply();
  // A waiting applicant can still create a guild.
  await client.tap("GuildListView", "gate.btn_create");
  await client.screen("GuildCreateView");
  await leader.request("Guild_ApplyOperate", { id: ModelManager.PlayerModel.userid, type: 1 });
  // Nothing is tapped here: the acceptance alone has to replace the windows for creating and
  // choosing a guild with the guild's main window.
  await client.screen("GuildMainView");
  await client.wait(4);
  expect([model().guildHave, guildWindows()]).toEqual([true, ["GuildMainView"]]);
  // Other members have already asked for help.
  expect(RedManager.getTips("M_GUILD_HELP")).toBe(true);
  expect(model().helpData.length).toBeGreaterThanOrEqual(3);
});

test("a double tap that sorts the guild's members doesn't reverse their order", async () => {
  const orders: string[] = [];
  // The single tap comes first and gives the order to compare with. The window is opened anew for
  // each round; if the second tap of the double one sorted again, the two texts would differ.
  for (const isDouble of [false, true]) {
    await client.open("GuildMemberView");
    client.tapsTwice = isDouble;
    await client.tap("GuildMemberView", "order.sort2");
    client.tapsTwice = false;
    orders.push(client.text("GuildMemberView", "playerList"));
    await client.close("GuildMemberView");
  }
  expect(orders[1]).toBe(orders[0]);
});

/** The second as phones write it, with a space after a suggested word. */
test.each(["月下小狐狸🦊", "Tigers "])('a guild may be called "%s"', (name) => {
  // Both names have a `length` of 7, though one sees six characters: the emoji takes two units,
  // and the space at the end counts, too.
  expect(checkNameLength(name)).toBe(true);
});

test("after a tap on the guild's court, dragging moves the player's figure", async () => {
  const { cmp } = (await client.screen("GuildMainView")).ui;
  const { player1 } = cmp.ui.layer.ui;
  // Copies the number before the drag, while `player1.x` is read again afterwards.
  const { x } = player1;
  await client.tap("GuildMainView", "cmp");
  await client.drag(cmp, { x: 100, y: 0 });
  // Asks for a clear move to the right only, since the distance walked needn't equal the distance
  // dragged.
  expect(player1.x).toBeGreaterThan(x + 20);
});

test("the guild's hall opens with a tap on its upper floor, too", async () => {
  const { cmp } = (await client.screen("GuildMainView")).ui;
  const { build_1: hall } = cmp.ui.layer.ui;
  // The hall's position is relative to the court, so the court's own is added. `y` grows
  // downwards: 350 less is higher up on the building.
  await client.tapAt({ x: cmp.x + hall.x, y: cmp.y + hall.y - 350 });
  await client.screen("GuildInfoView");
  await client.close("GuildInfoView");
});

test("the strip with the guild's newest message leads to the guild's chat", async () => {
  await client.screen("GuildMainView");
  // The strip belongs to the home screen's bottom bar, not to the guild's window.
  const home = ViewManager.getView("MainUIView");
  if (home) await client.tap(home.ui.mainBottom.ui.MainUIChat.ui.chatCom);
  await client.screen("ChatView");
  // The tap names no channel. The strip has to know it from `chat_showChannel`, which
  // `GuildMainView` sends when it becomes active.
  expect(ModelManager.ChatModel._currentOpenChannel).toBe(ChatTypeI.Guild);
  await client.close("ChatView");
});

test("an activity in the guild's calendar opens with one tap; if it's locked, the calendar stays open", async () => {
  await client.skip(HOUR);
  await client.tap("GuildMainView", "cmp.btn_home");
  await client.tap("GuildInfoView", "btn_managment");
  await client.tap("GuildInfoView", "menu.menulist.1");
  await client.tap("GuildActDayView", "listActivity.2.btn_go");
  await client.wait(1);
  // Any chapter number will do, so the test doesn't depend on the configured one.
  expect(client.text()).toMatch(/通关第\d+关开启幻境/);
  // This tap needs the calendar, so it also proves that the locked activity has left it open.
  await client.tap("GuildActDayView", "listActivity.0.btn_go");
  await client.wait(1);
  // The activity that opens takes the calendar and `GuildInfoView` away, but leaves the court.
  expect(guildWindows()).toEqual(["GuildMainView"]);
});

test("a player who is removed from the guild returns to the home screen, reads why, and all guild windows close", async () => {
  await client.tap("GuildMainView", "cmp.btn_home");
  await client.tap("GuildInfoView", "btn_help");
  await client.screen("GuildHelpView");
  await client.open("ChatView", { curChannel: ChatTypeI.Guild });
  const chatText = () => client.text("ChatView", "sheet.msgCom");
  // Without messages beforehand, the empty text expected after the removal would prove nothing.
  expect(chatText()).not.toBe("");
  await leader.request("Guild_KickMember", { playerId: ModelManager.PlayerModel.userid });
  await client.wait(1);
  // The chat window itself may stay open, but it must no longer show the guild's messages.
  expect([guildWindows(), chatText()]).toEqual([[], ""]);
  await client.close("ChatView");
  await client.wait(1);
  expect(client.text("AlertView")).toContain("你已被逐出宗门");
  await client.tap("AlertView", "okBtn");
  expect(RedManager.getTips("M_GUILD")).toBe(false);
});

test("after the notice is cleared, the guild shows the default notice again", async () => {
  await client.command("Guild", FREE_AT_ONCE);
  await client.give("Diamond", 1000);
  // The guild founded here serves the tests up to the one about red dots. Its type 0 lets `leader`
  // join later without an application.
  await client.request("Guild_CreateGuild", { name: "望月楼", icon: 1, joinInfo: { type: 0, lvId: 1 } });
  await client.open("GuildMainView");
  await client.tap("GuildMainView", "cmp.btn_home");
  await client.tap("GuildInfoView", "scroll.btn_noticeedit");
  await client.type("GuildEditNoticeView", "txtnotice", "月下有酒");
  await client.tap("GuildEditNoticeView", "btn_ok");
  await client.wait(1);
  // Makes sure that there is a notice of the guild's own to clear. The next step clears it in
  // another window, `GuildEditView`.
  expect(client.text("GuildInfoView", "scroll.notice.panel.txt_notice")).toBe("月下有酒");
  await client.open("GuildEditView");
  await client.type("GuildEditView", "telling.input_notice", "");
  await client.tap("GuildEditView", "btn_ok");
  await client.wait(1);
  expect(client.text("GuildInfoView", "scroll.notice.panel.txt_notice")).toBe("大家每天记得捐献哇");
});

test("a guild notice of many lines can be scrolled in its editor, but not while the device's text field shows it", async () => {
  const { txtnotice } = (await client.open("GuildEditNoticeView")).ui;
  const { txt_input } = txtnotice.ui;
  await client.type("GuildEditNoticeView", "txtnotice", Array(20).fill("每天捐献").join("\n"));
  // Dragging up by 150 scrolls down; the check below leaves a margin for the exact distance.
  await client.drag(txtnotice, { x: 0, y: -150 });
  expect(txtnotice.scrollPane?.posY).toBeGreaterThan(100);
  txt_input.requestFocus();
  // Focus has to undo the scrolling and give the input the same height as the frame around it.
  expect([txtnotice.scrollPane?.posY, txt_input.height]).toEqual([0, txtnotice.height]);
  await client.close("GuildEditNoticeView");
});

test("confirming unchanged settings doesn't overwrite what another officer has changed meanwhile", async () => {
  await client.open("GuildEditView");
  // Stands for the other officer's change: the request bypasses the open window, whose fields
  // still hold the old notice. If the button sent all fields, that old text would come back.
  await client.request("Guild_SetGuildInfo", { notice: "今晚敲钟" });
  await client.tap("GuildEditView", "btn_ok");
  await client.wait(1);
  expect(client.text("GuildInfoView", "scroll.notice.panel.txt_notice")).toBe("今晚敲钟");
});

test("a double tap that appoints an officer doesn't ask whether to dismiss them again", async () => {
  // The leader still belongs to the first guild and has to leave it before joining the player's.
  await leader.request("Guild_LeaveGuild", {});
  await leader.request("Guild_JoinGuildReq", { id: model().getGuildId() });
  await client.wait(1);
  const userData = model().getGuildInfo()!.memberMap[leader.last("Login_PlayerData").baseData.playerId];
  await client.open("GuildUserView", { userData });
  // The second tap comes after the new position, but before the reply that closes the window.
  client.sandbox.setFaults({ lostReplies: 1 }, 1000);
  client.tapsTwice = true;
  await client.tap("GuildUserView", "powers.btn_zl");
  client.tapsTwice = false;
  await client.wait(1);
  // The button now offers the dismissal, which shows that the first tap's appointment has arrived.
  // The question checked next would come from a second tap that acts on this new state.
  expect(client.text("GuildUserView", "powers.btn_zl")).toContain("取消长老");
  expect(client.text()).not.toContain("是否取消");
  // Waits for the late reply, so that it doesn't close the window during the next test.
  await client.until(() => !client.visibleViews().includes("GuildUserView"), "the reply");
});

test("on a slow connection, too, the leader's last tap decides how newcomers join", async () => {
  // Reads the server's data, as the button may show a choice that hasn't arrived there.
  const joinType = () => client.onServer((player) => guildOf(player)?.joinInfo.type);
  await client.open("GuildApplyView");
  const before = joinType();
  client.sandbox.setFaults({ slow: 800 }, 3000);
  // Two characters, hence two taps. Each switches the choice, so the value from before is expected
  // after both, even though replies are slow.
  for (const _tap of "12") await client.tap("GuildApplyView", "condition.btnagree");
  await client.wait(4);
  expect([joinType(), client.find("GuildApplyView", "condition.btnagree").selected]).toEqual([
    before,
    before === 0,
  ]);
  // The next tap gets no answer. After the wait, the button must again show what the server has
  // stored instead of what was tapped.
  client.sandbox.game.freeze();
  await client.tap("GuildApplyView", "condition.btnagree");
  await client.wait(15);
  expect(client.find("GuildApplyView", "condition.btnagree").selected, "after a lost tap").toBe(
    joinType() === 0,
  );
  await client.close("GuildApplyView");
});

test("the leader sees a red dot until every application has been answered", async () => {
  // The first value is the state that `RedManager` keeps, the second whether the dot can really be
  // seen on the button.
  const applicationDots = () => [
    RedManager.getTips("M_GUILD_APPLY"),
    client.isSeen("GuildInfoView", "btn_managment.img_red"),
  ];
  await client.request("Guild_SetGuildInfo", { joinInfo: { type: 1, lvId: 1 } });
  // No client sends an application in this test; they come in during the skipped time.
  await client.skip(4 * 60);
  await client.wait(1);
  expect(applicationDots()).toEqual([true, true]);
  // The dot must also be there after a new login.
  await client.comeBack();
  await client.wait(2);
  expect(RedManager.getTips("M_GUILD")).toBe(true);
  // Object keys are strings, so each id is turned back into a number for the request.
  for (const id of Object.keys(model().getGuildInfo()?.applyInfo ?? {}))
    await client.request("Guild_ApplyOperate", { id: Number(id), type: 2 });
  await client.wait(1);
  // Only the first value counts here, as the test hasn't opened `GuildInfoView` again since
  // `comeBack`.
  expect(applicationDots()[0]).toBe(false);
});

test("after leaving a guild, the player reads how long they have to wait before they type a new guild's name", async () => {
  await client.enterNew("fresh");
  await client.command("Chapters", 37);
  await client.stopFighting();
  await client.give("Diamond", 1000);
  await client.request("Guild_CreateGuild", { name: "听雨轩", icon: 1, joinInfo: { type: 0, lvId: 1 } });
  // Dissolving the new guild at once starts the waiting time that both buttons below have to
  // report.
  await client.request("Guild_DissolveGuild", {});
  await client.open("GuildListView");
  for (const button of ["gate.btn_create", "gate.guildList.0.btn_join"] as const) {
    await client.tap("GuildListView", button);
    expect(client.text()).toMatch(/刚离开宗门，\d+分钟后/);
    // `GuildCreateView` would show up here if the player could get as far as typing a name.
    expect(guildWindows()).toEqual(["GuildListView"]);
    // Keeps the two messages apart: the first could otherwise still be on the screen and pass for
    // the second button's.
    await client.wait(5);
  }
  // The other guilds in the list still have their buttons. A tap on one must not show an error.
  await client.command("Guild", FREE_AT_ONCE);
  await client.tap("GuildListView", "gate.btn_join");
  await client.until(() => model().guildHave, "a guild that takes everybody");
  // The list may already have closed, and then the tap itself fails. That is fine; only an error
  // message to the player would be wrong.
  await client.tap("GuildListView", "gate.guildList.0.btn_join").catch(() => {});
  await client.screen("GuildMainView");
  expect(client.text()).not.toContain("已加入宗门");
});

test("a guild window that is still loading doesn't open after the player has left the guild", async () => {
  client.sandbox.setFaults({ slow: 800 }, 3000);
  // Isn't awaited: the window below is requested while the player still belongs to the guild, and
  // both answers come late.
  model().reqLeaveGuild();
  ViewManager.open("GuildMemberView");
  await client.wait(4);
  expect([model().guildHave, guildWindows()]).toEqual([false, []]);
});

test("the guild list, opened from another window, can be left again", async () => {
  // The client only learns at the next login how many chapters an earlier test has won by a test command.
  await client.comeBack();
  await client.wait(1);
  await client.goHome();
  await client.open("ArenaMainView");
  // Opens the list in the way the game's own buttons do, so it takes the place of the arena's
  // window.
  ModuleUtil.openModule(ModuleId.Guild.id);
  await client.screen("GuildListView");
  await client.wait(1);
  expect(client.visibleViews()).not.toContain("ArenaMainView");
  await client.tap("MainUIView", "mainBottom.list_mainBtns.4");
  await client.wait(1);
  expect(guildWindows()).toEqual([]);
});

test("a player who wants to see a guild that was dissolved meanwhile reads that it doesn't exist", async () => {
  // An id without a guild stands for the dissolved one.
  await client.open("GuildDetailView", { guildId: 999_999 });
  await client.until(() => client.text().includes(DynamicConfigData.Desc.guild_tips1));
  expect(client.visibleViews()).not.toContain("GuildDetailView");
});

test("a guild that has become full meanwhile is shown as full", async () => {
  await client.command("Guild", FREE_AT_ONCE);
  await client.open("GuildListView");
  await client.wait(1);
  const size = () => client.text("GuildListView", "gate.guildList.0.txt_num").split("/");
  // The guild must have room at first, or the last check would pass without any change.
  expect(size()[0]).not.toBe(size()[1]);
  // Fills the guilds behind the client's back, so the list still shows the old numbers when the
  // button is tapped.
  client.onServer(({ realm }) => {
    // The inner loop goes by the number of members, not by the ids, which are made up from 1 on.
    // An id that is taken just costs another round.
    for (const guild of guilds.ids(realm).map((id) => guilds(realm, id)))
      for (let id = 1; memberCount(guild) < maxMembers(realm, guild); id++)
        guild.members[id] = { position: GuildPosition.Member, joined: 0, active: 0 };
  });
  await client.tap("GuildListView", "gate.guildList.0.btn_join");
  await client.wait(1);
  expect(client.text()).toContain("宗门人数已满");
  // Besides the message, the number in the list has to be brought up to date.
  expect(size()[0]).toBe(size()[1]);
});
