import { afterEach, expect, test, vi } from "vitest";
import { Dispatcher, ViewManager } from "#core";
import { CopyType, ErrorCode, ModelManager } from "#game";
import { random } from "../../../../../sandbox/art/chance";
import { GameClient } from "../../../../../sandbox/servers/testClient";
import { playing } from "../../../../../tests/client";
import { hear } from "../../../../../tests/hear";
import { BattleParam } from "../Battle/BattleParam";
import { LONGEST_FIGHT } from "../Battle/fightSteps";

const client = playing("everything1");
const GATE = CopyType.TeamTD;
const TICKET = 55_005;
const model = () => ModelManager.TeamCopyModel;

afterEach(() => void vi.restoreAllMocks());

const openRoom = async () => {
  model().openRoom(ModelManager.CopyModel.getNextLevel(GATE));
  await client.screen("TeamReadyView");
};

test("who is alone stands before the gate with two mates after some seconds, holds it, and is paid", async () => {
  await client.stopFighting();
  await client.open("MainUICopyView");
  await openRoom();
  await client.tap("TeamReadyView", "actions.btn_battle");
  await client.pass(0.2);
  expect(client.text()).toContain("组满三人才能进入战斗");
  await client.tap("TeamReadyView", "btn_random");
  await client.until(() => model().members.every((member) => member?.ready), "mates", 20);
  const tickets = client.held(TICKET);
  const stones = client.money("EquipWash");
  await client.tap("TeamReadyView", "actions.btn_battle");
  await client.screen("TeamCopyFightView");
  const wave = () => client.text("TeamCopyFightView", "txt_bossNum");
  await client.until(() => wave() === "怪物波次：2/6", "the end of the first wave", 20);
  await client.until(() => client.isSeen("TeamCopySucessView"), "the victory", LONGEST_FIGHT);
  await client.pass(1);
  expect(client.text("TeamCopySucessView")).toMatch(/剩余防御：\d+\/20/);
  expect(client.held(TICKET)).toBe(tickets - 1);
  expect(client.money("EquipWash")).toBeGreaterThan(stones);
  await expect(client.ask("Team_EndFight", { result: true, dValue: 20 })).rejects.toThrow("Team_NotFighting");
  await client.tap("TeamCopySucessView", "btn_ok");
});

test("three who hold it together see the same fight, blow for blow, on any device", async () => {
  await client.ask("Team_AddRobot", {});
  await client.ask("Team_StartFight", {});
  const { _args: start } = await client.screen("TeamCopyFightView");
  await client.close("TeamCopyFightView");

  vi.spyOn(model(), "reqEndFight").mockImplementation(() => {});
  const wounds = vi.spyOn(BattleParam.prototype, "onHeroSubHp");
  const uneven = random(5);
  const devices = [
    { seat: 0, frame: () => 1 / 30 },
    { seat: 1, frame: () => 1 / 60 },
    { seat: 2, frame: () => 1 / (20 + 40 * uneven()), isHidden: true },
  ];
  const fights = [];
  for (const { seat, frame, isHidden } of devices) {
    vi.spyOn(model(), "getMyPos").mockReturnValue(seat);
    wounds.mockClear();
    model().Team_NotifyStartFight("", start);
    const window = await client.screen("TeamCopyFightView");
    if (isHidden) window.view!.visible = false;
    // What one of them changes meanwhile, the others don't see.
    if (seat === 1)
      for (const change of ["Attr_Update", "Battle_Change_Pet"] as const) Dispatcher.dispatchEvent(change);
    const outcomes = hear("battle_onCopyBattleWin", () => "won");
    while (!window._isClosing) {
      const seconds = frame();
      await client.pass(seconds, seconds);
    }
    const hits = wounds.mock.calls.map((wound) => wound.join(" "));
    fights.push({ outcomes, defence: model().defense, hits });
    if (ViewManager.isShow("CopyFailedView")) await client.close("CopyFailedView");
  }
  expect(fights[0].hits.length).toBeGreaterThan(20);
  expect(fights[1]).toEqual(fights[0]);
  expect(fights[2]).toEqual(fights[0]);
});

test("a friend comes by invitation, leaves again, and is out when the leader goes", async () => {
  await client.goHome();
  await openRoom();
  const friend = new GameClient(client.sandbox);
  await friend.enter("everything2", ModelManager.LoginModel.getUnitServerId());
  const join = () =>
    friend.ask("Team_Join", { copyType: GATE, playerId: ModelManager.PlayerModel.userid, level: 1 });
  await join();
  await client.until(() => model().members[1], "the friend");
  await friend.ask("Team_Ready", { ready: true });
  await client.until(() => model().members[1]?.ready, "their word");
  expect(await friend.ask("Team_StartFight", {})).toMatchObject({ error: ErrorCode.Team_NotLeader });
  await friend.ask("Team_Leave", {});
  await client.until(() => !model().members[1], "a free seat");
  await join();
  await client.tap("TeamReadyView", "btn_close");
  await client.tap("AlertView", "yesBtn");
  await client.pass(1);
  expect(await friend.ask("Team_Ready", { ready: true })).toMatchObject({ error: ErrorCode.Team_Disbanded });
});
