/*
 * Tests the activity list, its button on the home screen and the preview popup through a simulated
 * client. The tests share one `client`, so what a test changes there, such as
 * `showsAnnouncements`, has to be put back for those that follow.
 */
import { expect, test } from "vitest";
import { ActivityType, ModelManager } from "#game";
import { DAY, HOUR, playing } from "../../../../../tests/client";
import { tapPointOf } from "../../../../../tests/driver/visibleUi";
import { stage } from "../../../../main/stage";

const client = playing("everything");

const rows = () => client.find("ActivityInfoView", "win.list_info").getRows();
const findActivityButton = async () => {
  const { ui } = await client.screen("MainUIView");
  return ui.MainUIMutual.ui.list_btns.getRows().find(({ text }) => text === "活动");
};

test("running activities are listed with the most important first, and a tap on a banner opens one", async () => {
  await client.open("ActivityInfoView");
  const names = rows().map(({ ui }) => ui.txt_name.text);
  expect(names.slice(0, 2)).toEqual(["七日目标", "寻宝会·入山"]);
  const hunt = rows()[1];
  const before = hunt.ui.txt_time.text;
  // Longer than a minute, so that a text that shows only minutes must change as well.
  await client.wait(61);
  expect(hunt.ui.txt_time.text).not.toBe(before);
  await client.tap(hunt.ui.btn_go);
  await client.screen("ActTreasureView");
  expect(client.isSeen("ActivityInfoView")).toBe(false);
  await client.goHome();
});

test("the list shows when an activity changes to a phase in which there is nothing to play", async () => {
  await client.open("ActivityInfoView");
  const { ActivityModel, ServerTimeModel } = ModelManager;
  const hunt = ActivityModel.getActityByType(ActivityType.Dunhuang);
  if (!hunt) throw new Error("no treasure hunt is running");
  const now = ServerTimeModel.getServerTimeMS();
  // This changes the model's own object, which the list reads again each second. For 3 seconds
  // `phaseOf` gives `Running`, with less than a minute left. After the second wait, `rewardTime`
  // has passed: the phase is `Reward`, and the time now runs to `realEndMs`, a few seconds short
  // of the full hour, hence 59 minutes.
  Object.assign(hunt, { rewardTime: now + 3000, realEndMs: now + 1000 * HOUR });
  for (const shown of ["on 0分", "resting 59分"]) {
    await client.wait(2);
    expect(`${rows()[1].pageOf("stateCtrl")} ${rows()[1].ui.txt_time.text}`).toContain(shown);
  }
  await client.comeBack();
});

test("a second tap on a banner doesn't close what the first has opened", async () => {
  await client.open("ActivityInfoView");
  // Found before the first tap, because the second has to hit the same spot even if the list has
  // closed by then.
  const { x, y } = tapPointOf(rows()[1].ui.btn_go) as { x: number; y: number };
  for (const _tap of [1, 2]) {
    // `tapAt` counts y from the opposite edge: on a stage 1000 high, 300 becomes 700.
    await client.tapAt({ x: x - stage.root.x, y: stage.height - y });
    await client.wait(0.1);
  }
  await client.wait(1);
  expect(client.isSeen("ActTreasureView")).toBe(true);
  await client.goHome();
});

test("a treasure hunt's preview pops up once a day, and its button opens the event", async () => {
  client.showsAnnouncements = true;
  // On a new day the stored day no longer matches, so the model queues the daily announcement
  // again.
  await client.comeBack(DAY);
  await client.goHome();
  await client.tap("ActivityPreviewView", "win.btn_go");
  await client.screen("ActTreasureView");
  await client.comeBack();
  // The day is stored by now, so nothing may be queued. The wait is longer than the model's pause
  // of one second before an announcement, so a wrong popup would have time to appear.
  await client.wait(5);
  expect(client.isSeen("ActivityPreviewView")).toBe(false);
  client.showsAnnouncements = false;
});

test("after the last day of the first week's tasks, the activity list takes their place on the home screen", async () => {
  expect(await findActivityButton()).toBeUndefined();
  await client.comeBack(7 * DAY);
  await client.goHome();
  const entry = await findActivityButton();
  expect(entry).toBeDefined();
  await client.tap(entry!);
  await client.screen("ActivityInfoView");
  expect(ModelManager.ActivityModel.hasActivity(ActivityType.SevenDayTask)).toBe(true);
});
