/*
 * Plays through the window of test commands in a running client. Each test starts with that window
 * open and ends on the home screen with its spies restored, but the account and its progress carry
 * over from one test to the next unless a test enters another account. Commands are found through
 * the window's own search, or sent directly where only their effect matters.
 */
import { afterAll, afterEach, beforeEach, expect, test, vi } from "vitest";
import { publish } from "#engine";
import { DynamicConfigData, GameDef, GlobalUtil, ModelManager, ModuleId, ModuleUtil, RollTips } from "#game";
import { RPCReq } from "#net";
import { playing } from "../../../../../tests/client";
import { BattleConfigure } from "../Battle/Const/BattleConfigure";
import { clientButtons } from "./testWindowButtons";

const client = playing("fresh");

beforeEach(() => client.tap("MainUIView", "btn_openTest").then(() => client.wait(0.5)));
afterEach(() => {
  vi.restoreAllMocks();
  return client.goHome();
});

// These switches stay on until the page is reloaded.
afterAll(() => {
  publish({ testFight: undefined });
  Object.assign(BattleConfigure, { BattleLog: false, BattleDamageLog: false });
});

/**
 * Searches for a title and taps the one row that is marked. The search matches parts of titles, so
 * the check in between fails if the title also occurs within another one, before a wrong command
 * can be chosen.
 */
async function choose(title: string) {
  await client.type("CardTestView", "com_title.txt_search", title);
  await client.tap("CardTestView", "com_title.btn_search");
  await client.wait(0.3);
  const marked = (await client.screen("CardTestView")).ui.list_btn
    .getRows()
    .filter((row) => row.ui.img_red.visible);
  expect(marked.map((row) => row.ui.title.text)).toEqual([title]);
  await client.tap(marked[0]);
}

/**
 * Call this before sending. The function it returns gives the values of each `Test_Cmd` request
 * since then, without the field names.
 */
function sentCommands() {
  const send = vi.spyOn(RPCReq, "send");
  return () => send.mock.calls.filter(([name]) => name === "Test_Cmd").map(([, body]) => Object.values(body));
}

test("a command is sent with the typed values, and the server's reply is shown", async () => {
  await client.type("CardTestView", "com_title.txt_value1", "2");
  await client.type("CardTestView", "com_title.txt_value2", "2");
  await client.tap("CardTestView", "com_title.btn_send");
  await client.wait(0.3);
  expect(client.money("Diamond")).toBe(99_999_999);
  expect(client.text()).toContain("执行成功");

  // This command has one parameter, so the second input must disappear.
  await choose("主角等级");
  expect(client.isSeen("CardTestView", "com_title.txt_value2")).toBe(false);
  await client.type("CardTestView", "com_title.txt_value1", "12");
  await client.tap("CardTestView", "com_title.btn_send");
  await client.until(() => ModelManager.PlayerModel.level === 12);

  await choose("祈福活动抽奖测试");
  await client.type("CardTestView", "com_title.txt_value2", "1");
  await client.tap("CardTestView", "com_title.btn_send");
  await client.until(() => client.text().includes("参数错误"));
});

test("if a command has no fifth field, the fourth is sent as text", async () => {
  const sent = sentCommands();
  await choose("充值");
  await client.tap("CardTestView", "com_title.btn_send");
  // The type comes first, then the values in order. The first three have become numbers, while the
  // fourth stays text.
  expect(sent()).toEqual([[GameDef.TestType.Recharge, 0, 30, 88, "0_1_1__30_"]]);
});

test("a single button gives an account everything and completes its progress, without any refused command", async () => {
  const toasts = vi.spyOn(RollTips, "show");
  await client.tap("CardTestView", "list_btn2.0");
  await client.wait(3);
  // A set, because the same message appears many times. Any other toast, such as one for a refused
  // command, would make the sets differ.
  expect(new Set(toasts.mock.calls.flat())).toEqual(new Set(["执行成功"]));
  await client.comeBack();
  const { SkillEquipModel: skills } = ModelManager;
  expect(client.money("Crystal")).toBeGreaterThanOrEqual(999_999_999);
  expect(skills.owned).toHaveLength(Object.keys(skills.rows).length);
  expect(ModuleUtil.isOpen(ModuleId.PullThrough.id)).toBe(true);
});

test("every other button works; those for heroes and pets unlock all of them", async () => {
  // Keeps buttons that export something from really saving a file.
  vi.spyOn(GlobalUtil, "download").mockImplementation(() => {});
  const { t_Hero, t_Pet, t_fight } = DynamicConfigData;
  // The first button is left to the test before. The window is opened anew for each of the others,
  // since an action may close it or lead elsewhere.
  for (const { action } of clientButtons().slice(1)) {
    await client.open("CardTestView");
    (await client.screen("CardTestView")).clientHandler(action);
    await client.wait(0.5);
    await client.goHome();
  }
  expect(Object.keys(ModelManager.PlayerRoleModel.roleInfo.roleData)).toEqual(Object.keys(t_Hero));
  expect(ModelManager.PetModel.owned).toHaveLength(Object.keys(t_Pet).length);
  expect(t_fight[globalThis.testFight ?? 0]).toBeDefined();
});

test.each(["arenaTest", "battleTest"] as const)(
  "%s plays a recorded duel, which can be left",
  async (action) => {
    (await client.screen("CardTestView")).clientHandler(action);
    const { paramObj } = await client.screen("SingleArenaFightView");
    await client.wait(8);
    expect(paramObj?.isPlayback()).toBe(true);
    await client.tap("SingleArenaFightView", "frame.btn_Exit");
  },
);

test("a deleted character is replaced by a new one, and only its own account can restore it", async () => {
  const old = Number(ModelManager.PlayerModel.userid);
  await client.command("DeletePlayer", 1);
  await client.comeBack();
  // Both facts show a new character: another id, and none of the crystals the old one was given.
  expect([Number(ModelManager.PlayerModel.userid) === old, client.money("Crystal")]).toEqual([false, 0]);
  // With 2 as its first value the command takes the id of the character to bring back.
  await client.command("DeletePlayer", 2, old);
  await client.comeBack();
  expect(Number(ModelManager.PlayerModel.userid)).toBe(old);
  await client.enter("oneHour");
  await expect(client.command("DeletePlayer", 1, old)).rejects.toThrow("failed");
});

test("the commands for grades, spending and boxes do what their titles say", async () => {
  const { t_HeroConst, t_DropReward, t_item } = DynamicConfigData;
  const pills = () => client.ownedAmount(t_HeroConst[0].item);
  await client.setAmount(t_HeroConst[0].item, 5);
  await client.command("TaskAssistant", 1, t_HeroConst[0].item, 2);
  await client.command("ModifyPlayer", 1, 17);
  await client.comeBack();
  // Five pills less the two spent leave three, and the grade is the 17 that was set.
  expect([pills(), ModelManager.GradeModel.getCurLevel()]).toEqual([3, 17]);
  const [{ id, item2 }] = Object.values(t_DropReward);
  const { msg } = await client.request("Test_Cmd", {
    type: GameDef.TestType.DropResult,
    value1: id,
    value2: 3,
  });
  // Three boxes are opened, so the message must name the first item with three times its amount:
  // for an amount of 2 it would say ×6.
  expect(msg).toContain(`${t_item[item2[0].code].name}×${3 * item2[0].amount}`);
});
