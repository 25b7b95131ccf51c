import { expect, test, vi } from "vitest";
import { SpineObj } from "#core";
import { FightAttrType, ModelManager, RecordType, RedManager } from "#game";
import { type Deed, did } from "#rules";
import { playing } from "../../../../../tests/client";
import { hear } from "../../../../../tests/hear";

const client = playing("fresh");
const dots = () => ["M_Grade_task", "M_Grade_up"].map((key) => !!RedManager.getTips(key));

async function finishTasks() {
  const player = client.sandbox.game.world.player(ModelManager.PlayerModel.userid);
  for (const { recordType, count } of ModelManager.GradeModel.tasks)
    player?.act(() => did(player, RecordType[recordType] as Deed, count));
  await client.pass(0.5);
}

async function gatherQi() {
  await client.give("Gold", 1e9);
  while (ModelManager.GradeModel.getExpPercent() < 100)
    await client.ask("Role_AttrLevelUp", { id: FightAttrType.attack, level: 3 });
}

test("tasks light the dots and pay; with the qi the grade rises", async () => {
  const guides = hear("guide_open", ({ guideName }) => guideName);
  await client.open("GradeView");
  await client.tap("GradeView", "btn_upgrade");
  expect(client.text()).toContain("任务未完成");
  expect(dots()).toEqual([false, false]);

  await finishTasks();
  expect(dots()).toEqual([true, true]);
  for (const row of [0, 1, 2]) {
    await client.tap("GradeView", `taskList.${row}`);
    await client.takeReward();
  }
  expect(client.money("Diamond")).toBeGreaterThan(0);
  expect(ModelManager.GradeModel.getTaskGotInfo()).toEqual({ taskNum: 3, gotNum: 3 });
  expect(dots()).toEqual([false, true]);

  await gatherQi();
  await client.ask("Role_AttrLevelUp", { id: FightAttrType.attack, level: 1 });
  expect(guides.filter((name) => name === "levelUpgrade")).toHaveLength(1);
  await client.tap("GradeView", "btn_upgrade");
  expect(client.text("GradeView", "scene.oldTitle")).toBe("淬体中期");
  expect(dots()).toEqual([false, false]);
  await client.close("GradeView");
});

test("the celebration ends when the server refuses", async () => {
  await client.open("GradeUpView");
  await client.pass(2);
  expect(client.isSeen("GradeUpView")).toBe(false);
  expect(ModelManager.GradeModel.getCurLevel()).toBe(2);
});

test("the grade rises even if the celebration's effect never says when", async () => {
  await finishTasks();
  await gatherQi();
  vi.spyOn(SpineObj.prototype, "setEventListener").mockImplementation(() => {});
  await client.open("GradeUpView");
  await client.pass(2);
  expect(ModelManager.GradeModel.getCurLevel()).toBe(2);
  await client.pass(4);
  expect(ModelManager.GradeModel.getCurLevel()).toBe(3);
});
