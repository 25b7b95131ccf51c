/*
 * Checks how a new player raises the first grade: through the tasks and red dots in GradeView, and
 * through the animation in GradeUpView. Every test enters with a new player, because grades, tasks
 * and rewards would carry over. Helpers finish tasks and gather qi, and the tests then compare the
 * windows with the model.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { SpineObj } from "#core";
import { FightAttrType, ModelManager, RedManager, screenCenterOf } from "#game";
import { playing } from "../../../../../tests/client";
import { recordEvents } from "../../../../../tests/recordEvents";
import { finishGradeTask, gatherQi } from "./testing";

const client = playing("fresh");
/**
 * The first value stands for rewards to claim, the second for a grade that can be raised. Expected
 * pairs below use this order.
 */
const dots = () => (["M_Grade_task", "M_Grade_up"] as const).map((key) => !!RedManager.getTips(key));

async function finishTasks() {
  for (const task of ModelManager.GradeModel.tasks) finishGradeTask(client, task);
  await client.wait(0.5);
}

beforeEach(() => client.enterNew("fresh"));

test("finished tasks show red dots and give rewards; with enough qi (grade experience) the grade can be raised", async () => {
  const guides = recordEvents("guide_open", ({ guideName }) => guideName);
  await client.open("GradeView");
  await client.tap("GradeView", "btn_upgrade");
  expect(client.text()).toContain("任务未完成");
  expect(dots()).toEqual([false, false]);

  await finishTasks();
  // The second dot stays off although all tasks are done, because it needs enough qi as well.
  expect(dots()).toEqual([true, false]);
  for (const row of [0, 1, 2]) {
    // The rows are fetched in each round, since a claimed reward makes the window fill its list
    // again.
    const task = client.find("GradeView", "taskList").getRows()[row];
    await client.tapAt(screenCenterOf(task.ui.txt_name));
    await client.takeReward();
  }
  expect(client.money("Diamond")).toBeGreaterThan(0);
  expect(ModelManager.GradeModel.getTaskGotInfo()).toEqual({ taskNum: 3, gotNum: 3 });
  expect(dots()).toEqual([false, false]);

  await gatherQi(client);
  await client.request("Role_AttrLevelUp", { id: FightAttrType.attack, level: 1 });
  expect(dots()).toEqual([false, true]);
  // The guide is checked on qi updates and on claimed tasks alike, so this makes sure it starts
  // only once.
  expect(guides.filter((name) => name === "levelUpgrade")).toHaveLength(1);
  await client.tap("GradeView", "btn_upgrade");
  expect(client.text("GradeView", "scene.oldTitle")).toBe("淬体中期");
  expect(dots()).toEqual([false, false]);
});

// The new player's tasks are still open, which is why the server refuses. The window has no close
// button and must close by itself.
test("the animation of a new grade ends if the server refuses the grade", async () => {
  await client.open("GradeUpView");
  await client.wait(2);
  expect(client.isSeen("GradeUpView")).toBe(false);
  expect(ModelManager.GradeModel.getCurLevel()).toBe(1);
});

test("the grade is raised even if the animation never sends its event", async () => {
  await finishTasks();
  await gatherQi(client);
  // Without a listener the animation can't trigger the request, so only the window's time limit of
  // 5 seconds is left to do it.
  const listenerSpy = vi.spyOn(SpineObj.prototype, "setEventListener").mockImplementation(() => {});
  onTestFinished(() => listenerSpy.mockRestore());
  await client.open("GradeUpView");
  // Two seconds are still within the limit, so the grade is unchanged. Four more make six, and the
  // request has been sent.
  await client.wait(2);
  expect(ModelManager.GradeModel.getCurLevel()).toBe(1);
  await client.wait(4);
  expect(ModelManager.GradeModel.getCurLevel()).toBe(2);
});
