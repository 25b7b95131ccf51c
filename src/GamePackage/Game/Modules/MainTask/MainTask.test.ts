/*
 * Plays the main tasks through a test client: it sets the task by command, taps the task bar, and
 * checks its text, the requests sent and the state of the models. The tests share one client, and
 * each starts on a new "fresh" account with fighting stopped, so that no progress is left over
 * from the test before. Those that need a more advanced player enter another account themselves.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Dispatcher } from "#core";
import { DynamicConfigData, FightAttrType, GamePlayType, ModelManager, ModuleId, ModuleUtil } from "#game";
import { NetWork } from "#net";
import { playing } from "../../../../../tests/client";
import { recordEvents } from "../../../../../tests/recordEvents";

const client = playing("fresh");
const bar = () => client.text("MainUIView", "taskPanel.desc");
const tapBar = () => client.tap("MainUIView", "taskPanel");

beforeEach(async () => {
  await client.enterNew("fresh");
  await client.stopFighting();
});

test("a task counts progress, is claimed once even if tapped repeatedly, and triggers its guides before the next task", async () => {
  const guides = recordEvents("guide_open", ({ guideName }) => guideName);
  await client.command("Task", 2);
  expect(bar()).toBe("攻击练到3级 (1/3)");
  await tapBar();
  await client.wait(0.2);
  expect(guides).toContain("taskClick1_1");

  await client.request("Role_AttrLevelUp", { id: FightAttrType.attack, level: 2 });
  expect([bar(), client.isSeen("MainUIView", "taskPanel.n0")]).toEqual(["攻击练到3级 (3/3)", true]);
  // The balance is read before the claim, so that the reward can be checked as a difference.
  const [stamina, send] = [client.money("Talent"), vi.spyOn(NetWork, "send")];
  // Both clicks are fired without waiting in between, so the second comes before the claim has
  // been answered. One request must be sent all the same.
  for (const _tap of [1, 2]) client.find("MainUIView", "taskPanel").fireClick();
  await client.wait(0.2);
  expect(send.mock.calls.filter(([name]) => name === "Task_GetReward")).toHaveLength(1);
  expect([bar(), client.money("Talent") - stamina, guides.at(-1)]).toEqual([
    "通关第1关",
    Number(DynamicConfigData.t_Task[2].reward[0].amount),
    "taskGot2",
  ]);
});

test("if the server refuses a claim, the task bar can be tapped again", async () => {
  await client.command("Task", 3);
  await client.command("Chapters", 2);
  // Replaces one call only. The inner `NetWork.send` already reaches the real function, with a
  // task id that the server refuses; the next tap sends the proper claim.
  vi.spyOn(NetWork, "send").mockImplementationOnce((name, _body, ...handlers) =>
    NetWork.send(name, { category: 1, id: 77 }, ...handlers),
  );
  await tapBar();
  // The refused claim leaves task 3 current, and the second tap moves on to 4.
  expect(ModelManager.MainTaskModel.getCurMainTaskId()).toBe(3);
  await tapBar();
  expect(ModelManager.MainTaskModel.getCurMainTaskId()).toBe(4);
});

test("a batch of progress records is distributed to the models that own them", async () => {
  await client.command("Task", 4);
  const { MainTaskModel, DailyTaskModel } = ModelManager;
  const [daily] = Object.values(DynamicConfigData.t_TaskDaily);
  // One record for each of two models. In the last check, 0 means that the daily model received
  // its record, while undefined means that the main model holds none under that id.
  const syncData = [
    { gamePlayType: GamePlayType.Task, recordId: DynamicConfigData.t_Task[4].recordId, acc: 3 },
    { gamePlayType: GamePlayType.TaskDaily, recordId: daily.recordId, acc: 0 },
  ];
  Dispatcher.dispatchEvent("Record_SyncProgressBatch", { syncData });
  expect(bar()).toContain("(3/");
  expect(
    [MainTaskModel, DailyTaskModel].map((model) => model.records.getTaskRecordsData(daily.recordId)?.acc),
  ).toEqual([undefined, 0]);
});

test("claiming a chapter's last task unlocks new features, and the next task leads to one of them", async () => {
  await client.command("Chapters", 4);
  await client.command("Task", 9);
  expect(ModuleUtil.isOpen(ModuleId.Summon.id)).toBe(false);
  // The first tap claims task 9, and the second follows the next task to the summon window.
  await tapBar();
  await tapBar();
  await client.screen("SummonView");
});

test("the task bar disappears when the last task is done", async () => {
  await client.enter("everything");
  expect(client.isSeen("MainUIView", "taskPanel")).toBe(false);
});

test("the level of the main tasks can be raised up to the player's grade, and a window shows the new grade", async () => {
  await client.enter("tenMinutes");
  const rise = () => client.find("MainUIView", "taskPanel.btn_upgrade").fireClick();
  rise();
  await client.wait(1);
  expect(client.text("MainTaskUpgradeView", "cmp.curTitle")).toBe(DynamicConfigData.t_Grade[2].name);
  // The second rise is refused, because the main tasks of the new grade aren't finished yet.
  await expect(client.request("Task_MainTaskLevelUp", {})).rejects.toThrow("Task_MainLevelTaskNotFinish");
});
