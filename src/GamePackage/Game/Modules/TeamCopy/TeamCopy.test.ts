/*
 * Plays the team dungeon from end to end on one shared client and a sandbox server: filling a
 * room, fighting, changing levels, inviting friends and losing the connection. Further players are
 * separate GameClient connections to the same sandbox. The tests run in order and share the
 * client's state, so many begin with goHome, and the second one even uses the team that the first
 * one left behind. Tests that need a particular course of a fight first let the server start a
 * real one, then alter its start data and hand it back to the model's push handler, with the
 * report of the result stubbed out.
 */
import { afterEach, expect, onTestFinished, test, vi } from "vitest";
import { Dispatcher, ViewManager } from "#core";
import { ChatShareType, ChatTypeI, CopyType, ErrorCode, ModelManager } from "#game";
import { host, setHost } from "#host";
import { seededRandom } from "../../../../../sandbox/art/seededRandom";
import { opensAt } from "../../../../../sandbox/balance";
import { setLevel } from "../../../../../sandbox/features/Copy/rules";
import { GameClient } from "../../../../../sandbox/servers/testClient";
import { playing } from "../../../../../tests/client";
import { recordEvents } from "../../../../../tests/recordEvents";
import { BattleParam } from "../Battle/BattleParam";
import { CharacterState } from "../Battle/Const/enums";
import { battleSceneOf, FIGHT_TIMEOUT_SECONDS } from "../Battle/endFightForTests";
import { BattleScene } from "../Battle/Scene/BattleScene";
import { openBossFight } from "../SceneBoss/testing";
import { memberName } from "./drawTeamMember";
import { readInvitation } from "./teamInvitation";
import { weaken } from "./testing";

const client = playing("everything1");
const GATE = CopyType.TeamTD;
const TICKET = 55_005;
const OTHER_SERVER = 5;
/** Skill that creates a clone of its caster. */
const CLONE = 22;
/**
 * Looked up on each call, so that no reference to a model is kept across client.comeBack or
 * client.enterNew.
 */
const model = () => ModelManager.TeamCopyModel;

// Spies sit on the shared model and on prototypes such as BattleScene's. One that stayed, for
// example on reqEndFight, would change the fights of later tests.
afterEach(() => void vi.restoreAllMocks());

/**
 * Makes the player the leader of a new team at the next level. The view opens only after the
 * server's reply, and with that reply setCopyData also resets hasLeft.
 */
const openRoom = async () => {
  model().openRoom(ModelManager.CopyModel.getNextLevel(GATE));
  await client.screen("TeamReadyView");
};

test("a player without teammates gets two bots after some seconds, defends the gate, and is rewarded", async () => {
  await client.stopFighting();
  await client.open("MainUICopyView");
  await openRoom();
  await client.tap("TeamReadyView", "actions.btn_battle");
  await client.wait(0.2);
  expect(client.text()).toContain("组满三人才能进入战斗");
  await client.tap("TeamReadyView", "btn_random");
  // The members getter returns one entry per seat, with undefined for a free one, so this waits
  // until all three seats are taken and ready.
  await client.until(() => model().members.every((member) => member?.ready), "mates", 20);
  const tickets = client.ownedAmount(TICKET);
  const stones = client.money("EquipWash");
  await client.tap("TeamReadyView", "actions.btn_battle");
  await client.screen("TeamCopyFightView");
  const wave = () => client.text("TeamCopyFightView", "txt_bossNum");
  await client.until(() => wave() === "怪物波次：2/6", "the end of the first wave", 20);
  await client.until(() => client.isSeen("TeamCopySucessView"), "the victory", FIGHT_TIMEOUT_SECONDS);
  await client.wait(1);
  expect(client.text("TeamCopySucessView")).toMatch(/剩余防御：\d+\/20/);
  expect(client.ownedAmount(TICKET)).toBe(tickets - 1);
  expect(client.money("EquipWash")).toBeGreaterThan(stones);
  // The reward has been paid by now, so a second report of the same win must be refused, not paid
  // again.
  await expect(client.request("Team_EndFight", { result: true, dValue: 20 })).rejects.toThrow(
    "Team_NotFighting",
  );
  await client.tap("TeamCopySucessView", "btn_ok");
});

test("after a won fight, a player who isn't the leader can send friend requests to both teammates", async () => {
  // Still the team of the previous test, with the player in seat 0. Swapping the first two entries
  // puts somebody else in the first place, which is the leader's.
  const [own, leader, other] = model().members;
  const memberInfos = [leader, own, other];
  await client.open("TeamCopySucessView", { reward: [], memberInfos, defence: "", left: 20 });
  for (const place of [1, 2] as const) await client.tap("TeamCopySucessView", `player${place}.btn_add`);
  await client.close("TeamCopySucessView");
});

/** With two bots. Returns the data that all three players get. */
async function startFight() {
  // Needs an open team that the player leads, with two free seats.
  await client.request("Team_AddRobot", {});
  await client.request("Team_StartFight", {});
  // TeamCopyModel opens this view with the server's push as its argument, so _args is the complete
  // start data, which a test can replay through Team_NotifyStartFight.
  const { _args: start } = await client.screen("TeamCopyFightView");
  await client.close("TeamCopyFightView");
  return start;
}

test("the team dungeon's fight has exactly the same course on three devices with different frame rates", async () => {
  const start = await startFight();
  // Changes the start data in place, before the first of the three runs, so that all devices get
  // the same fight.
  weaken(start, [2]);
  // One server fight is played three times here, so the runs must not report their results.
  vi.spyOn(model(), "reqEndFight").mockImplementation(() => {});
  const hpLosses = vi.spyOn(BattleParam.prototype, "onHeroSubHp");
  // The fixed seed gives the same uneven frames in each test run, so a failure can be reproduced.
  const uneven = seededRandom(5);
  // Each frame function returns the seconds until the next frame. The third varies between 1/20 s
  // for a random value of 0 and nearly 1/60 s for one close to 1.
  const devices = [
    { seat: 0, frame: () => 1 / 30 },
    { seat: 1, frame: () => 1 / 60 },
    { seat: 2, frame: () => 1 / (20 + 40 * uneven()), isHidden: true },
  ];
  const fights = [];
  for (const { seat, frame, isHidden } of devices) {
    // The seat decides which lane belongs to the player, so a different return value makes the
    // same client act as another member's device.
    vi.spyOn(model(), "getMyPos").mockReturnValue(seat);
    // Forgets the previous device's wounds but keeps the spy, which still calls the real method.
    // Without this, the second list would contain the first.
    hpLosses.mockClear();
    model().Team_NotifyStartFight("", start);
    const window = await client.screen("TeamCopyFightView");
    if (isHidden) window.view!.visible = false;
    // If a player's attributes or pets change during the fight, it stays the same.
    if (seat === 1)
      for (const change of ["Attr_Update", "Battle_Change_Pet"] as const) Dispatcher.dispatchEvent(change);
    // Stays empty if the fight is lost, so comparing the outcomes also compares who won.
    const outcomes = recordEvents("battle_onCopyBattleWin", () => "won");
    while (!window._isClosing) {
      const seconds = frame();
      await client.wait(seconds, seconds);
    }
    // Turns the arguments of each wound into one string, so that the comparison covers the number,
    // order and values of the wounds.
    const hits = hpLosses.mock.calls.map((wound) => wound.join(" "));
    fights.push({ outcomes, defence: model().defense, hits });
    if (ViewManager.isShow("CopyFailedView")) await client.close("CopyFailedView");
  }
  // Three empty lists would be equal too. These two checks make sure that there was a real fight,
  // with many wounds and some breakthroughs.
  expect(fights[0].hits.length).toBeGreaterThan(20);
  expect(fights[0].defence).toBeLessThan(20);
  expect(fights[1]).toEqual(fights[0]);
  expect(fights[2]).toEqual(fights[0]);
});

test("three heroes with the same strength and skills cast equally often, and no monster gets past them and their clones", async () => {
  await client.goHome();
  await openRoom();
  // Works on a copy, because the changes below must not reach the objects that the client
  // received.
  const { battleInfo, ...start } = structuredClone(await startFight());
  const sides = Object.values(battleInfo.battleInfos);
  // Puts the clone skill into slot 0 and keeps the first side's other slots. All three sides then
  // get these skills and the first side's attributes, so only their lanes and looks can still
  // differ.
  const skills = { ...sides[0].skills, 0: { pos: 0, id: CLONE } };
  for (const side of sides) Object.assign(side, { skills, attrs: sides[0].attrs });
  vi.spyOn(model(), "reqEndFight").mockImplementation(() => {});
  const casts = vi.spyOn(BattleScene.prototype, "useSkill");
  model().Team_NotifyStartFight("", { ...start, battleInfo });
  const window = await client.screen("TeamCopyFightView");
  await client.until(() => window._isClosing, "the end", FIGHT_TIMEOUT_SECONDS);
  const counts = [0, 1, 2].map((lane) =>
    casts.mock.calls.filter(([{ entityOrder }]) => entityOrder === lane),
  );
  // Needs the numeric comparison, since a plain sort would compare the counts as text. With 13, 11
  // and 12 casts, min is 11 and max is 13, a ratio of about 1.18, which passes.
  const [min, , max] = counts.map(({ length }) => length).sort((a, b) => a - b);
  // With only a few casts, a difference of one would already distort the ratio, and with none it
  // would be meaningless.
  expect(min).toBeGreaterThan(10);
  expect(max / min).toBeLessThan(1.3);
  // Each monster that gets through costs 1 point, or 5 if it is a boss, so the full 20 means that
  // none did.
  expect(model().defense).toBe(20);
});

test("in the team dungeon the skill buttons can't be tapped, and once all heroes are defeated, the fight is lost even if a clone remains", async () => {
  await client.goHome();
  await openRoom();
  const { battleInfo, ...start } = structuredClone(await startFight());
  for (const side of Object.values(battleInfo.battleInfos))
    Object.assign(side, { skills: { ...side.skills, 0: { pos: 0, id: CLONE } } });
  vi.spyOn(model(), "reqEndFight").mockImplementation(() => {});
  model().Team_NotifyStartFight("", { ...start, battleInfo });
  const { battleUtil } = await battleSceneOf(client, await client.screen("TeamCopyFightView"));
  expect(client.find("TeamCopyFightView", "BattleScene.com_skill.btn_automatic").touchable).toBe(false);
  // Notes the remaining defence at each breakthrough, so the length of the list is the number of
  // breakthroughs.
  const losses = recordEvents("TeamCopy_Monster_CutDefense", () => model().defense);
  const intruder = await client.until(() => battleUtil.monsterQueue.getAllObj()[0], "a monster");
  const walkOn = () => intruder.stateMachine.setState(CharacterState.Walking);
  intruder.x = 140;
  // Sets the walking state again at every check, so that a change of state in between can't hold
  // the monster up.
  await client.until(() => {
    walkOn();
    return losses.length > 0;
  }, "the breakthrough");
  // As after a stun behind the gate.
  walkOn();
  await client.wait(0.3);
  // A monster that has already broken through must not cost defence a second time when it walks
  // on.
  expect(losses).toHaveLength(1);
  const heroes = () => battleUtil.heroLeftCampQueue.getAllObj();
  const clone = await client.until(() => heroes().find(({ isAssistHero }) => isAssistHero), "a clone");
  // Leaves the clone and its caster for last. When the caster then falls too, the clone is the
  // only one still standing, which is the case to be tested.
  for (const hero of heroes()) if (hero !== clone && hero !== clone.leaderObj) hero.onCrush();
  clone.leaderObj!.onCrush();
  await client.screen("CopyFailedView");
  await client.close("CopyFailedView");
});

test("a leader who taps again while the team's fight is loading sees no error", async () => {
  await client.goHome();
  await openRoom();
  await client.request("Team_AddRobot", {});
  await client.until(() => model().members.every((member) => member?.ready), "mates");
  const device = host;
  // Registered before the host is replaced, so that the original returns even if an expectation
  // fails halfway.
  onTestFinished(() => setHost(device));
  // Stretches each pause during loading to 200 ms, so that the second tap surely arrives before
  // the fight is shown.
  setHost({ ...device, yieldToMain: () => new Promise((resolve) => setTimeout(resolve, 200)) });
  for (const _tap of [1, 2]) await client.tap("TeamReadyView", "actions.btn_battle");
  await client.wait(0.2);
  expect(client.text()).not.toContain("队伍正在战斗中");
  setHost(device);
  await client.screen("TeamCopyFightView");
  await client.close("TeamCopyFightView");
});

test("a friend can join by invitation and leave again, and is removed when the leader leaves", async () => {
  await client.goHome();
  await openRoom();
  const friend = new GameClient(client.sandbox);
  await friend.enter("everything2", ModelManager.LoginModel.getUnitServerId());
  const join = () =>
    friend.request("Team_Join", { copyType: GATE, playerId: ModelManager.PlayerModel.userid, level: 1 });
  await join();
  await client.until(() => model().members[1], "the friend");
  await friend.request("Team_Ready", { ready: true });
  await client.until(() => model().members[1]?.ready, "the friend to be ready");
  // The team also has a free seat, but the refusal must be about the friend not being the leader.
  expect(await friend.request("Team_StartFight", {})).toMatchObject({ error: ErrorCode.Team_NotLeader });
  await friend.request("Team_Leave", {});
  await client.until(() => !model().members[1], "a free seat");
  // Joins again, so that the leader now leaves a team that still has a member.
  await join();
  await client.tap("TeamReadyView", "btn_close");
  await client.tap("AlertView", "yesBtn");
  await client.wait(1);
  // The team ends with its leader, and the lead doesn't pass to the friend who remains.
  expect(await friend.request("Team_Ready", { ready: true })).toMatchObject({
    error: ErrorCode.Team_Disbanded,
  });
});

test.each([
  ["while the player left the old team", () => client.sandbox.game.freeze()],
  [
    "while it was being created",
    () => {
      // Taken before the spy is installed, because the replacement has to call the real method.
      // The server freezes only once leaving is confirmed, just before onLeft goes on to create
      // the new team. So this case hits the creation, while the other one hits the leaving.
      const { reqLeave } = model();
      vi.spyOn(model(), "reqLeave").mockImplementationOnce((onLeft) =>
        reqLeave.call(model(), () => {
          client.sandbox.game.freeze();
          onLeft?.();
        }),
      );
    },
  ],
])("a team for another level is created even if the connection was lost %s", async (_what, fail) => {
  await client.goHome();
  model().openRoom(model().highestOpen);
  await client.screen("TeamReadyView");
  await client.wait(1);
  const { level } = model();
  fail();
  await client.tap("TeamReadyView", "levels.btnLeft");
  // Waits longer than usual, because the lost request has to be repeated first. Being the leader
  // shows that the player has a new team of their own.
  await client.until(() => model().level === level - 1 && model().isLeader, "the new team", 30);
  await client.wait(0.1);
  expect(client.text("TeamReadyView", "levels.name")).toBe(`难度：${level - 1}`);
});

test("if the server refuses a team for another level, the room closes, and the player can open a new one", async () => {
  await client.goHome();
  const highest = ModelManager.CopyModel.getNextLevel(GATE);
  // Makes the client offer one level more than the player has reached, so that the right arrow
  // asks for a level that the server refuses.
  vi.spyOn(model(), "highestOpen", "get").mockReturnValue(highest + 1);
  model().openRoom(highest);
  await client.screen("TeamReadyView");
  await client.tap("TeamReadyView", "levels.btnRight");
  await client.until(() => !client.isSeen("TeamReadyView"), "the room to close");
  model().openRoom(highest);
  await client.screen("TeamReadyView");
  await client.tap("TeamReadyView", "levels.btnLeft");
  await client.until(() => model().level === highest - 1, "the lower level");
});

test("an invitation to the team dungeon in the chat shows the level to everybody, including the sender", async () => {
  await client.goHome();
  await openRoom();
  const friend = new GameClient(client.sandbox);
  await friend.enter("everything3", ModelManager.LoginModel.getUnitServerId());
  await client.tap("TeamReadyView", "btn_call");
  await client.screen("ChatView");
  await client.tap("ChatView", "sheet.sendBtn");
  await client.wait(0.5);
  expect(client.text("ChatView", "sheet.msgCom")).toContain(`同心关(难度${model().level})`);
  // Collects the messages from all chat pushes that the friend has received. Other pushes add
  // nothing.
  const invitations = friend.pushes.flatMap(({ name, body }) => (name === "Chat_ChatMsg" ? body.infos : []));
  const invitation = invitations.find(({ shareType }) => shareType === ChatShareType.Team);
  expect(readInvitation(invitation)).toMatchObject({
    copyType: GATE,
    playerId: ModelManager.PlayerModel.userid,
  });
});

/**
 * Lets another player lead a team at level 1. Calling follow accepts an invitation to it on the
 * shared client. It doesn't wait for the reply, so callers must wait for the room or the message
 * they expect.
 */
async function friendWithTeam(account: string, serverId = ModelManager.LoginModel.getUnitServerId()) {
  const friend = new GameClient(client.sandbox);
  await friend.enter(account, serverId);
  await friend.request("Team_Create", { copyType: GATE, level: 1 });
  const { playerId } = friend.last("Login_PlayerData").baseData;
  return { friend, playerId, follow: () => model().reqJoin({ copyType: GATE, playerId, level: 1 }) };
}

test("a player who leads a team of their own can join that of a friend on another server", async () => {
  await client.goHome();
  await openRoom();
  (await friendWithTeam("everything5", OTHER_SERVER)).follow();
  await client.wait(1);
  // Free seats are undefined and drop out of the count, which leaves the friend and the player.
  expect([client.isSeen("TeamReadyView"), model().members.filter(Boolean).length]).toEqual([true, 2]);
  expect(client.text("TeamReadyView", "levels.name")).toBe("难度：1");
});

test("a player who accepts another invitation just when their leader leaves stays in the new team", async () => {
  await client.goHome();
  const [leader, other] = [await friendWithTeam("everything5"), await friendWithTeam("everything6")];
  leader.follow();
  await client.screen("TeamReadyView");
  // Delays the server's answers, so that news of the old team's end can still arrive while the
  // player is joining the new one.
  client.sandbox.setFaults({ slow: 800 }, 3000);
  await leader.friend.request("Team_Leave");
  other.follow();
  await client.wait(4);
  expect(model().members[0]?.miniPlayer.playerId).toBe(other.playerId);
  expect(client.isSeen("TeamReadyView")).toBe(true);
});

test("two quick taps on the arrow for a higher level never lead to a lower one", async () => {
  await client.goHome();
  // Bots may still accept an invitation from an earlier test. Wait until they have tried, and found no team.
  await client.skip(15);
  model().openRoom(3);
  await client.screen("TeamReadyView");
  await client.wait(0.5);
  // The second tap follows after 0.1 s, sooner than a reply that is delayed by 150 ms, so it meets
  // a room whose change of level is still under way.
  client.sandbox.setFaults({ slow: 150 }, 2000);
  for (const _tap of [1, 2]) {
    await client.tap("TeamReadyView", "levels.btnRight");
    await client.wait(0.1);
  }
  await client.wait(3);
  // From level 3, only one of the two taps has counted. The next tap then shows that the arrow
  // works again.
  expect(model().level).toBe(4);
  await client.tap("TeamReadyView", "levels.btnRight");
  await client.wait(1);
  expect(model().level).toBe(5);
});

test("a player who leaves the fight isn't told that the team was dissolved", async () => {
  await client.goHome();
  const { friend, follow } = await friendWithTeam("everything4");
  follow();
  await client.screen("TeamReadyView");
  await client.request("Team_Ready", { ready: true });
  await friend.request("Team_AddRobot", {});
  await friend.request("Team_StartFight", {});
  await client.screen("TeamCopyFightView");
  await client.close("TeamCopyFightView");
  await client.until(() => !client.visibleViews().includes("TeamReadyView"), "the way home");
  expect(client.text()).not.toContain("队伍已解散");
});

test("a player who leaves the team just when the fight begins stays out of it, and can start another", async () => {
  await client.goHome();
  await openRoom();
  await client.request("Team_AddRobot", {});
  // Keeps the start of the fight under way long enough for the player to leave 0.2 s later. The
  // model then finds hasLeft set, reports the fight as lost and doesn't open its view.
  client.sandbox.game.faults.set({ slow: 800 });
  await client.tap("TeamReadyView", "actions.btn_battle");
  await client.wait(0.2);
  await client.tap("TeamReadyView", "btn_close");
  await client.tap("AlertView", "yesBtn");
  await client.wait(3);
  expect(client.visibleViews()).not.toContain("TeamCopyFightView");
  client.sandbox.game.faults.set({ slow: 0 });
  // Creating a team clears hasLeft. If it stayed set, the model would give up the next fight as
  // well, and startFight would wait for its view in vain.
  await openRoom();
  await startFight();
});

test("a team that is far too strong for a level wins within seconds, and gets the normal reward", async () => {
  await client.goHome();
  await client.give(TICKET);
  model().openRoom(1);
  await client.screen("TeamReadyView");
  await client.request("Team_AddRobot", {});
  const tickets = client.ownedAmount(TICKET);
  await client.tap("TeamReadyView", "actions.btn_battle");
  await client.screen("TeamCopyFightView");
  await client.until(() => client.isSeen("TeamCopySucessView"), "the victory", FIGHT_TIMEOUT_SECONDS);
  expect(client.ownedAmount(TICKET)).toBe(tickets - 1);
  await client.tap("TeamCopySucessView", "btn_ok");
});

test("after a win, the team's leader can choose the level that it has opened as soon as both friends have left", async () => {
  // Changed on the server, so the client has to come back to learn of it. The room then opens at
  // level 1, and the win opens level 2, which is expected at the end.
  client.onServer((player) => setLevel(player, GATE, 0));
  await client.comeBack(1);
  await client.give(TICKET, 2);
  await openRoom();
  const friends = [new GameClient(client.sandbox), new GameClient(client.sandbox)];
  for (const [i, friend] of friends.entries()) {
    // The accounts are everything10 and everything11.
    await friend.enter(`everything1${i}`, ModelManager.LoginModel.getUnitServerId());
    await friend.request("Team_Join", { copyType: GATE, playerId: ModelManager.PlayerModel.userid });
    await friend.request("Team_Ready", { ready: true });
  }
  await client.wait(1);
  await client.tap("TeamReadyView", "actions.btn_battle");
  await client.until(() => client.isSeen("TeamCopySucessView"), "the victory", FIGHT_TIMEOUT_SECONDS);
  await client.close("TeamCopySucessView");
  for (const friend of friends) await friend.request("Team_Leave");
  await client.tap("TeamReadyView", "levels.btnRight");
  await client.until(() => model().level === 2, "the next level");
});

test("a level that opens at midnight can be chosen in the team's room at once", async () => {
  // Enough progress for the date, not the player's last win, to limit highestOpen, which is the
  // lower of the two.
  client.onServer((player) => setLevel(player, GATE, 50));
  await client.comeBack(ModelManager.ServerTimeModel.getTodayLastSeconds() - 10);
  const yesterday = model().highestOpen;
  model().openRoom(yesterday);
  await client.screen("TeamReadyView");
  expect(client.isSeen("TeamReadyView", "levels.btnRight")).toBe(false);
  // Passes midnight with the room still open. The new level must appear without opening the room
  // again.
  await client.skip(10);
  await client.tap("TeamReadyView", "levels.btnRight");
  await client.until(() => model().level === yesterday + 1, "the new level");
});

/**
 * Seats the friend as leader, the player as a ready member and one bot, so that the friend can
 * start the fight at any moment.
 */
async function joinFullTeam(account: string) {
  await client.goHome();
  await client.give(TICKET);
  const team = await friendWithTeam(account);
  team.follow();
  await client.screen("TeamReadyView");
  await client.request("Team_Ready", { ready: true });
  await team.friend.request("Team_AddRobot", {});
  await client.wait(1);
  return team;
}

test("a half-written chat message is still there after the team's leader has started the fight", async () => {
  const { friend } = await joinFullTeam("everything7");
  await client.open("ChatView");
  await client.type("ChatView", "sheet.msgInput", "等一下");
  await friend.request("Team_StartFight", {});
  await client.screen("TeamCopyFightView");
  await client.goHome();
  // The start of the fight closes what is open above the room, so the draft has to outlive the
  // chat's window.
  await client.open("ChatView");
  expect(client.text("ChatView", "sheet.msgInput")).toContain("等一下");
});

test("if the team's leader leaves just after the start, the others still see everybody's name in the fight and in its result", async () => {
  const { friend } = await joinFullTeam("everything8");
  // Read before the leader leaves, because members follows the current team, while the fight keeps
  // its own list in fighters.
  const names = model().members.map((member) => memberName(member!));
  await friend.request("Team_StartFight", {});
  await friend.request("Team_Leave", {});
  await client.screen("TeamCopyFightView");
  await client.wait(1);
  const inFight = client.text("TeamCopyFightView");
  await client.until(() => client.isSeen("TeamCopySucessView"), "the victory", FIGHT_TIMEOUT_SECONDS);
  await client.wait(1);
  const inResult = client.text("TeamCopySucessView");
  // Every name must appear in both texts, the fight's and the result's.
  for (const name of names) expect([inFight, inResult]).toEqual(Array(2).fill(expect.stringContaining(name)));
});

test("a member who begins a duel is no longer ready; if the leader has just started, the team's fight follows the duel's result", async () => {
  const { friend } = await joinFullTeam("everything9");
  const { challengeInfo = [] } = await client.request("SingleArena_GetChallengeList", {});
  // As if the member's request not to be ready arrived only after the start.
  const reqReady = vi.spyOn(model(), "reqReady").mockImplementationOnce(() => {});
  // Not awaited yet, so that the duel is requested while the start is still on its way.
  const start = friend.request("Team_StartFight", {});
  ModelManager.ArenaModel.reqSingleChallenge(challengeInfo.at(-1)!.playerId!);
  await start;
  await client.screen("SingleArenaFightView");
  // Opening the duel's view withdraws the player's readiness exactly once.
  expect(reqReady.mock.calls).toEqual([[false]]);
  await client.until(() => client.isSeen("ArenaResultView"), "the result", FIGHT_TIMEOUT_SECONDS);
  // The team's fight must wait as long as the duel's result is open, and begin only when it is
  // closed.
  await client.wait(5);
  expect(client.isSeen("TeamCopyFightView")).toBe(false);
  await client.close("ArenaResultView");
  await client.screen("TeamCopyFightView");
});

test("a player who accepts an invitation during another fight is told to end that fight first, and can then join", async () => {
  await client.goHome();
  const { follow } = await friendWithTeam("everything7");
  await openBossFight(client);
  follow();
  await client.wait(1);
  expect([client.isSeen("TeamReadyView"), client.text()]).toEqual([
    false,
    expect.stringContaining("先打完眼前这一场"),
  ]);
  await client.goHome();
  // The first attempt ended in the client before any request was sent, so the same invitation can
  // be accepted again.
  follow();
  await client.screen("TeamReadyView");
});

test("a player who hasn't unlocked the team dungeon yet is told by the invitation when it unlocks", async () => {
  await client.enterNew("oneHour");
  const { playerId } = await friendWithTeam("everything7");
  // The order matters: dungeon, level, server and leader. The values are turned into text below,
  // as a chat message carries them.
  const exInfo = [GATE, 1, ModelManager.LoginModel.getUnitServerId(), playerId];
  ModelManager.ChatModel.reviceData({
    chatType: ChatTypeI.World,
    fromPlayer: { playerId, serverId: 1, name: "客" },
    content: "同心关",
    shareType: ChatShareType.Team,
    exInfo: exInfo.map((value) => ({ data: `${value}` })),
    receiveMs: ModelManager.ServerTimeModel.getServerTimeMS(),
  });
  const { ui } = (await client.open("ChatView", { curChannel: ChatTypeI.World })).ui.sheet;
  // The new message is in the last row.
  await client.tap(ui.msgCom.ui.list.getRows().at(-1)!.getChild("btn_item")!);
  // Takes the level from the balance data, so the expected text follows when that value changes.
  expect(client.text()).toContain(`通关第${opensAt.teamCopy}关开启同心关`);
});
