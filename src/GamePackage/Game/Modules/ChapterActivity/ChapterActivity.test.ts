/*
 * Follows the chapter event in a running client and compares its windows, records and red dots.
 * The first test claims milestones and the free pack and then lets the event run out. The second
 * watches the home screen's button while something can be claimed and after it has been. Both stop
 * the fighting first, so that chapters change by command and not by a win in between.
 */
import { expect, test } from "vitest";
import { ActivityType, DynamicConfigData, ModelManager, RedManager } from "#game";
import { DAY, playing } from "../../../../../tests/client";

const client = playing("oneHour");
const type = ActivityType.ChapterTask;
const dots = () => ({
  task: RedManager.getTips("V_ACTIVITY_16_TASK"),
  pack: RedManager.getTips("V_ACTIVITY_16_Gift"),
  event: RedManager.getTips("V_ACTIVITY_16"),
});

test("the chapter event's milestones pay when their chapter is reached, and the red dot goes out when everything is claimed", async () => {
  const milestones = Object.values(DynamicConfigData.t_ChapterActivity);
  await client.stopFighting();
  await client.command("Activity", type, 2);
  await client.until(() => ModelManager.ChapterActivityModel.getTaskData() !== undefined);
  await client.open("ChapterActivityView");
  // No milestone has been reached yet; the free pack alone lights the event's dot.
  expect(dots()).toEqual({ task: false, pack: true, event: true });

  await client.command("Chapters", milestones[1].count);
  await client.until(() => dots().task);
  // Brings the client's own chapter to the value set by the command, since the model takes the
  // progress of open milestones from `ChapterModel`.
  ModelManager.ChapterModel.setProgress({ id: milestones[1].count, maxId: milestones[1].count });
  const passed = client.find("ChapterTaskView", "road.list_stone").getRows();
  expect(passed.map((stone) => stone.pageOf("state")).lastIndexOf("passed")).toBe(1);
  const [, reached, next] = milestones;
  // The third milestone is still open and shows its progress: with counts of 20 and 30, the text
  // would be "20/30".
  expect(client.texts("ChapterTaskView", "taskList.2")).toContain(`${reached.count}/${next.count}`);
  await client.tap("ChapterTaskView", "taskList.0");
  await client.takeReward();
  const claimed = milestones.filter(
    ({ recordId }) => ModelManager.ChapterActivityModel.records.stateOf({ recordId }) === 2,
  );
  // The single tap on the first row has claimed both milestones that were reached.
  expect(claimed).toEqual(milestones.slice(0, 2));
  await client.tap("ChapterActivityView", "tabBar.1");
  await client.tap("ChapterGiftView", "giftList.0.btn_free");
  await client.takeReward();
  expect(dots()).toEqual({ task: false, pack: false, event: false });
  expect(client.text("ChapterGiftView")).toContain("已领取");

  await client.command("Chapters", milestones[2].count);
  // The dot has to be lit again before time is skipped. Otherwise its being out at the end would
  // prove nothing, as everything had been claimed.
  await client.until(() => dots().event);
  await client.skip(2 * DAY);
  await client.until(() => client.text().includes("活动结束"), "the message that the event has ended");
  expect({ ...dots(), isSeen: client.isSeen("ChapterActivityView") }).toMatchObject({
    event: false,
    isSeen: false,
  });
});

test("the chapter event's button takes the place of the main event's button on the home screen while a reward can be claimed", async () => {
  await client.enterNew("everything");
  await client.stopFighting();
  await client.command("Activity", ActivityType.FestivalAct1, 2);
  await client.command("Activity", type, 2);
  await client.wait(1);
  const { ui } = await client.screen("MainUIView");
  const { MainUI_ChapterActivity: buttonText } = DynamicConfigData.Desc;
  // Reads the rows anew at each call, because the buttons are rearranged when the event stops
  // being urgent.
  const buttonTexts = () => ui.MainUIMutual.ui.list_btns.getRows().map(({ text }) => text);
  expect(buttonTexts()).toContain(buttonText);
  // The milestones and the free pack both keep the event urgent, so both are claimed, here by
  // direct requests without opening its window.
  await client.request("Activity_ChapterTask_GetTaskReward", { taskId: 0 });
  await client.request("Activity_BuyGift", { activityType: type, id: 1, num: 1 });
  await client.takeReward();
  expect(buttonTexts()).not.toContain(buttonText);
});
