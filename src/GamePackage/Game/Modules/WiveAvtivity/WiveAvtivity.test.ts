/*
 * Plays the birthday event through a client: its stages with their rewards and packs, the window
 * that opens by itself, and the packs that outlast the event. Commands set the event's state on
 * the server, the tests wait until the client's model shows it, and then compare model, red dot
 * and windows.
 */
import { expect, test } from "vitest";
import { ActivityType, DynamicConfigData, ModelManager, RecordType, RedManager } from "#game";
import { type CounterName, increaseCounter } from "#rules";
import { playing } from "../../../../../tests/client";

const client = playing("everything");
const VIEW = "WiveActivityTaskView";
const OFFER = "FirstRechargeNewGiftView2";
const model = () => ModelManager.WiveAvtivityModel;

/** Of the current stage. */
async function finishTasks() {
  const tasks = model().tasks;
  client.onServer((player) => {
    // The enum's reverse mapping turns the number in the task's row into the name that the counter
    // goes by.
    for (const { recordType, count } of tasks)
      increaseCounter(player, RecordType[recordType] as CounterName, count, 1);
  });
  await client.until(() => model().hasReward());
}

test("the five stages of the birthday event follow one another, each starting at 0, and the event closes after the last one", async () => {
  await client.stopFighting();
  await client.command("Activity", ActivityType.WiveTask, 2);
  await client.until(() => model().isOpen());
  await expect(
    client.request("Activity_WiveTask_GetTaskReward", { activityType: ActivityType.WiveTask }),
  ).rejects.toThrow("WiveTask_TaskNotFinish");
  await client.open(VIEW);
  // The dot is also lit while the window has never been opened, so it can be dark only from here
  // on.
  expect(RedManager.getTips("V_Wive")).toBe(false);
  for (const { id, mainName } of Object.values(DynamicConfigData.t_Wive)) {
    expect({ stage: model().getStage(), isReady: model().hasReward() }).toEqual({
      stage: id,
      isReady: false,
    });
    expect(client.text(VIEW, "win.load_title.title")).toContain(mainName);
    await finishTasks();
    expect(RedManager.getTips("V_Wive")).toBe(true);
    await client.tap(VIEW, "win.btn_reward");
    await client.takeReward();
    await client.wait(1);
    // If the new stage has a pack, it is offered after the reward.
    const isOffered = client.isSeen(OFFER);
    // The row of the next stage decides: after stage 1 that is row 2. After the last stage there
    // is no such row, so no offer is expected.
    expect(isOffered).toBe(Boolean(DynamicConfigData.t_Wive[id + 1]?.homologousMark));
    if (isOffered) await client.close(OFFER);
  }
  expect({
    isOpen: model().isOpen(),
    isSeen: client.isSeen(VIEW),
    isLit: RedManager.getTips("V_Wive"),
  }).toEqual({
    isOpen: false,
    isSeen: false,
    isLit: false,
  });
});

test("after some chapters the birthday event's window opens by itself, but never over another one", async () => {
  await client.command("Activity", ActivityType.WiveTask, 2);
  await client.until(() => model().isOpen());
  await client.open("BagView");
  // 88 has to be among the configured chapters, or the window never becomes due. The wait outlasts
  // the model's delay of one second, so the check has run and been held back by the bag.
  model().chapter_up("chapter_up", 88);
  await client.wait(3);
  expect(client.isSeen(VIEW)).toBe(false);
  await client.goHome();
  await client.until(() => client.isSeen(VIEW));
  // Opening has used up the due mark, so coming home again must not bring the window back.
  await client.goHome();
  await client.wait(3);
  expect(client.isSeen(VIEW)).toBe(false);
});

test("the packs of the birthday event's stages stay on sale after the event, also after a new login", async () => {
  const packs = () =>
    ModelManager.GiftModel.getResidentGiftData().map(({ homologousMark }) => homologousMark);
  const stagePacks = [2, 3].map((stage) => DynamicConfigData.t_Wive[stage].homologousMark);
  await client.command("Activity", ActivityType.WiveTask, 2);
  await client.command("WiveStage", 3);
  await client.until(() => model().getStage() === 3);
  expect(packs()).toEqual(expect.arrayContaining(stagePacks));
  await client.command("Activity", ActivityType.WiveTask, 3);
  await client.comeBack();
  expect(model().isOpen()).toBe(false);
  expect(packs()).toEqual(expect.arrayContaining(stagePacks));
});
