/*
 * Checks which features are announced, what the home button says about the next one, and how
 * rewards are collected. The tests share one client and run in order: the second enters a new
 * player, and the third goes on with the progress that the second has left. Expected states are
 * read from the model, expected texts from the screen.
 */
import { expect, test, vi } from "vitest";
import { ModelManager } from "#game";
import { playing } from "../../../../../tests/client";
import { PreviewState } from "./FuncPreviewModel";

const client = playing("fresh");

test("no feature is announced for a chapter that the player has already won, even if they ignore the main tasks", async () => {
  const won = 8;
  await client.command("Chapters", won + 1);
  await client.comeBack();
  await client.open("FuncPreviewView");
  const { FuncPreviewModel: model } = ModelManager;
  const toCome = model
    .getSortConfig()
    .filter((preview) => model.getRewardState(preview) === PreviewState.Locked);
  // A text such as 第8关 gives 8 and would fail the test. Texts that name no chapter give infinity,
  // so the comparison below leaves them out.
  const chapterOf = (text: string) => Number(/第(\d+)关/.exec(text)?.[1] ?? Number.POSITIVE_INFINITY);
  expect(toCome.filter(({ conditionDesc }) => chapterOf(conditionDesc) <= won)).toEqual([]);
  expect(client.text("FuncPreviewView")).toContain("个主线任务开启");
});

test("the home button counts the remaining tasks, and keeps the reward even if a chapter has already unlocked the feature", async () => {
  await client.enterNew("fresh");
  await client.command("Chapters", 17);
  await client.comeBack();
  await client.goHome();
  // The first feature needs 10 main tasks: at task 4, 10 - 4 = 6 are left, and at 10 the reward is
  // due.
  for (const [task, text] of [
    [4, "法术 6个任务后"],
    [10, "法术 可领取"],
  ] as const) {
    await client.command("Task", task);
    await client.wait(0.5);
    expect(client.text("MainUIView", "MainUIMutual.list_center.0")).toBe(text);
  }
});

test("collecting the reward for one announced feature collects all that are due, and calls back", async () => {
  await client.command("Task", 100);
  await client.wait(0.5);
  const { FuncPreviewModel: model } = ModelManager;
  const due = model.getSortConfig().filter((preview) => model.canCollect(preview));
  const onDone = vi.fn();
  model.reqGetReward(due[0].id, onDone);
  await client.until(() => onDone.mock.calls.length > 0);
  // `due` was listed before the request, but `canCollect` reads the current marks. More than one
  // reward must have been due, or the test would not show that a single id collects them all.
  expect([due.length > 1, due.some((preview) => model.canCollect(preview))]).toEqual([true, false]);
});
