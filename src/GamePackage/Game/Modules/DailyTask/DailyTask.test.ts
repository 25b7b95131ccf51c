/*
 * Plays the daily tasks through a client with a sandboxed server and checks what the window, the
 * model and the red dots show. Each test starts with a newly entered "oneHour" player, fighting
 * stopped and the task window already open, so the helpers can read its rows, chests and points
 * straight away. Some tests slow the server down, so that taps and videos fall into the time
 * before a reply. Others call the model or send requests themselves, where the window would hide
 * what is being tested.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { DynamicConfigData, FightAttrType, ModelManager, RedManager, RollTips } from "#game";
import { increaseCounter } from "#rules";
import { DAY, playing } from "../../../../../tests/client";

const client = playing("oneHour");
/**
 * The first value is the dot for what can be claimed right away, the second the one for a task
 * that needs a video.
 */
const dots = () => (["V_DAILY_TASK", "V_DAILY_TASK_AD"] as const).map((key) => !!RedManager.getTips(key));
const rows = () => client.find("DailyTaskView", "win.taskList").getRows();
/**
 * Names each chest's page, in the order of the list: "locked", "ready" or "opened".
 */
const chests = () =>
  client
    .find("DailyTaskView", "win.rewardlist")
    .getRows()
    .map((row) => row.pageOf("getctrl"));
const points = () => client.text("DailyTaskView", "win.txt_active");

/** Finishes the task to train. The one to log in is already finished. */
async function train() {
  await client.give("Gold", 1e9);
  for (let i = 0; i < 4; i++)
    await client.request("Role_AttrLevelUp", { id: FightAttrType.attack, level: 3 });
}

// A new player for every test keeps claimed tasks and opened chests from leaking into the next
// one.
beforeEach(async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  await client.open("DailyTaskView");
});

test("one tap claims all finished daily tasks, and their points open a chest once", async () => {
  await train();
  expect(
    rows()
      .slice(0, 3)
      .map((row) => row.pageOf("state")),
  ).toEqual(["finished", "finished", "open"]);

  // The sum has to be read before the claim, because it counts only tasks that are ready and not
  // yet claimed.
  const [diamonds, due] = [client.money("Diamond"), ModelManager.DailyTaskModel.totalActiveValue()];
  const refusal = vi.spyOn(RollTips, "showError");
  // With slow replies, the second tap comes while the first claim is still pending. The model must
  // drop it, otherwise the server would refuse it and an error would be shown.
  client.sandbox.game.faults.set({ slow: 500 }, 2000);
  for (const _tap of [1, 2]) await client.tap("DailyTaskView", "win.taskList.0.btn_get");
  await client.wait(2.5);
  expect(refusal).not.toHaveBeenCalled();
  expect(client.money("Diamond")).toBeGreaterThan(diamonds);
  // The claimed rows have moved to the end of the list. The first dot stays lit, now because of
  // the chest that the new points have made ready.
  expect([points(), rows().at(-1)?.pageOf("state"), dots()]).toEqual([`${due}`, "claimed", [true, false]]);

  const stamina = client.money("Talent");
  await client.tap("DailyTaskView", "win.rewardlist.0");
  await client.close("AwardShowView");
  await client.wait(0.5);
  expect(client.money("Talent")).toBe(
    stamina + Number(ModelManager.DailyTaskModel.chests[0].reward[0].amount),
  );
  expect([chests().slice(0, 2), dots()]).toEqual([
    ["opened", "locked"],
    [false, false],
  ]);
  // Both requests go past the client's own checks, to show that the server too gives each reward
  // only once.
  await expect(client.request("Task_GetAllActiveReward", {})).rejects.toThrow("Task_LackActiveValue");
  await expect(client.request("Task_GetReward", { category: 2, id: 0 })).rejects.toThrow(
    "Task_NoRewardCanReceived",
  );
});

test("a chest shows its red dot, even if the server has counted more points than the client knew", async () => {
  client.sandbox.game.faults.set({ slow: 1000 }, 4000);
  // Counted on the server only, so the sum the client takes when the button is tapped can be too
  // low.
  client.onServer((player) => increaseCounter(player, "OpenFlyBox"));
  await client.tap("DailyTaskView", "win.taskList.0.btn_get");
  await client.wait(3);
  expect([chests()[0], dots()[0]]).toEqual(["ready", true]);
});

test("a chest of the daily tasks can be opened as soon as its points are reached exactly", () => {
  const model = ModelManager.DailyTaskModel;
  const [{ point }] = model.chests;
  // Feeds the model as a server push would, which also redraws the open window. No chest is listed
  // as opened, so the points alone decide the page.
  const stateWith = (activeValue: number) => {
    model.Task_SyncTaskActiveData("", { activeValue, reward: [] });
    return chests()[0];
  };
  expect([point - 1, point].map(stateWith)).toEqual(["locked", "ready"]);
});

test("at midnight, the daily tasks and their points are reset even while the window is open", async () => {
  await train();
  await client.tap("DailyTaskView", "win.taskList.0.btn_get");
  await client.tap("DailyTaskView", "win.rewardlist.0");
  await client.takeReward();
  expect(chests()[0]).toBe("opened");
  await client.skip(DAY);
  // With no points and a locked chest, only a task that is ready again can light the first dot.
  expect([points(), chests()[0], dots()]).toEqual(["0", "locked", [true, false]]);
  expect(rows().map((row) => row.pageOf("state"))).not.toContain("claimed");
});

test("if nothing is left to train, the day's training task counts as done", async () => {
  const training = () => rows().find((row) => row.ui.txt_name.text.startsWith("练功"));
  expect(training()?.pageOf("state")).toBe("open");
  // Raises every attribute to a level far beyond what can be trained, so that no training step
  // remains.
  for (const { att } of Object.values(DynamicConfigData.t_AttributeUnlock))
    await client.command("RoleAttrLevel", att, 1e6);
  expect(training()?.pageOf("state")).toBe("finished");
  expect(training()?.ui.progressBar.ui.title.text).toBe("10/10");
});

test("if the next daily task's reward needs a video, another red dot is shown; one video claims it, no matter how long that takes", async () => {
  const task = DynamicConfigData.t_TaskDaily[1];
  // The table is shared by all tests in this file, so the changed row must be restored even if
  // this test fails.
  onTestFinished(() => void Object.assign(task, { ad: 0 }));
  Object.assign(task, { ad: 1 });
  // Changing the table sends no event, so the dots are checked by hand, and the window is reopened
  // to give the row its video button.
  ModelManager.DailyTaskModel.redCheck();
  await client.close("DailyTaskView");
  await client.open("DailyTaskView");
  expect(dots()).toEqual([false, true]);
  const watch = () => client.tap("DailyTaskView", "win.taskList.0.btn_video");
  await watch();
  client.sandbox.game.faults.set({ slow: 1000 }, 4000);
  await client.watchVideo();
  // The video is over but the reply is still on its way, so no points have been added yet. Tapping
  // again now must not start a second video.
  expect(ModelManager.DailyTaskModel.activeValue).toBe(0);
  await watch();
  await client.wait(2);
  expect([client.isSeen("AdView"), points()]).toEqual([false, `${task.activeValue}`]);
});

test("tapping an unfinished task opens the screen where it can be done", async () => {
  const summoning = rows().findIndex((row) => row.ui.txt_name.text.includes("召唤"));
  await client.tap("DailyTaskView", `win.taskList.${summoning}.btn_get`);
  await client.screen("SummonView");
  expect(client.isSeen("DailyTaskView")).toBe(false);
});

test("for an advanced player, the chests of the daily tasks contain materials for the features unlocked later", async () => {
  await client.enter("everything");
  await client.give("Gold", 1e9);
  await client.request("Summon_Summon", { type: 2, id: 1 });
  // The tasks come first: without their points, the server would refuse to open a chest.
  await client.request("Task_GetReward", { category: 2, id: 0 });
  const stones = client.money("EquipWash");
  await client.request("Task_GetAllActiveReward", {});
  expect(client.money("EquipWash")).toBeGreaterThan(stones);
});
