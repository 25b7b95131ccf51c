import { expect, test, vi } from "vitest";
import { DynamicConfigData, FightAttrType, ModelManager, RedManager, RollTips } from "#game";
import { DAY, playing } from "../../../../../tests/client";

const client = playing("oneHour");
const dots = () => ["V_DAILY_TASK", "V_DAILY_TASK_AD"].map((key) => !!RedManager.getTips(key));
const rows = () => client.find("DailyTaskView", "win.taskList").getRows();
const chests = () =>
  client
    .find("DailyTaskView", "win.rewardlist")
    .getRows()
    .map((row) => row.pageOf("getctrl"));
const points = () => client.text("DailyTaskView", "win.txt_active");

test("one tap claims all that is finished, and the points open a chest once", async () => {
  await client.stopFighting();
  await client.tap("MainUIView", "MainUIMutual.list_showMutual.0");
  await client.give("Gold", 1e9);
  for (let i = 0; i < 4; i++) await client.ask("Role_AttrLevelUp", { id: FightAttrType.attack, level: 3 });
  expect(
    rows()
      .slice(0, 3)
      .map((row) => row.pageOf("state")),
  ).toEqual(["finished", "finished", "open"]);

  const [diamonds, due] = [client.money("Diamond"), ModelManager.DailyTaskModel.totalActiveValue()];
  const refusal = vi.spyOn(RollTips, "showError");
  client.sandbox.game.faults.set({ slow: 500 }, 2000);
  for (const _tap of [1, 2]) await client.tap("DailyTaskView", "win.taskList.0.buttons.btn_get");
  await client.pass(2.5);
  expect(refusal).not.toHaveBeenCalled();
  expect(client.money("Diamond")).toBeGreaterThan(diamonds);
  expect([points(), rows().at(-1)?.pageOf("state"), dots()]).toEqual([`${due}`, "claimed", [true, false]]);

  const stamina = client.money("Talent");
  await client.tap("DailyTaskView", "win.rewardlist.0");
  await client.close("AwardShowView");
  await client.pass(0.5);
  expect(client.money("Talent")).toBe(
    stamina + Number(ModelManager.DailyTaskModel.chests[0].reward[0].amount),
  );
  expect([chests().slice(0, 2), dots()]).toEqual([
    ["opened", "locked"],
    [false, false],
  ]);
  await expect(client.ask("Task_GetAllActiveReward", {})).rejects.toThrow("Task_LackActiveValue");
  await expect(client.ask("Task_GetReward", { category: 2, id: 0 })).rejects.toThrow(
    "Task_NoRewardCanReceived",
  );
});

test("the day changes while the window is open, and all begins anew", async () => {
  await client.skip(DAY);
  expect([points(), chests()[0], dots()]).toEqual(["0", "locked", [true, false]]);
  expect(rows().map((row) => row.pageOf("state"))).not.toContain("claimed");
});

test("a video task lights the other dot, and is claimed after its video", async () => {
  Object.assign(DynamicConfigData.t_TaskDaily[1], { ad: 1 });
  ModelManager.DailyTaskModel.redCheck();
  await client.close("DailyTaskView");
  await client.open("DailyTaskView");
  expect(dots()).toEqual([false, true]);
  await client.tap("DailyTaskView", "win.taskList.0.buttons.btn_video");
  expect(ModelManager.DailyTaskModel.activeValue).toBe(0);
  await client.watchVideo();
  expect(points()).toBe(`${DynamicConfigData.t_TaskDaily[1].activeValue}`);
});

test("an open task leads to where it is done", async () => {
  await client.tap(
    rows().find((row) => row.ui.name.text.includes("召唤"))?.ui.buttons.ui.btn_get ?? rows()[0],
  );
  await client.screen("SummonView");
  expect(client.isSeen("DailyTaskView")).toBe(false);
});

test("a late player's chests hold what their later systems need", async () => {
  await client.enter("everything");
  await client.give("Gold", 1e9);
  await client.ask("Summon_Summon", { type: 2, id: 1 });
  await client.ask("Task_GetReward", { category: 2, id: 0 });
  const stones = client.money("EquipWash");
  await client.ask("Task_GetAllActiveReward", {});
  expect(client.money("EquipWash")).toBeGreaterThan(stones);
});
