/*
 * Runs the seven-day tasks against a simulated client. The first test follows one event from its
 * first day to the settlement mail, so its steps depend on their order. The others enter a new
 * game each and check how rewards that can't be used yet are announced, and where a task's button
 * leads.
 */
import { expect, test } from "vitest";
import { ActivityType, FightAttrType, ModelManager, RecordType, RedManager, TaskState, TimeLib } from "#game";
import { DAY, HOUR, playing } from "../../../../../tests/client";
import { recordEvents } from "../../../../../tests/recordEvents";

const client = playing("oneHour");
const activityType = ActivityType.SevenDayTask;

test("the seven-day tasks, their chests and packs are unlocked day by day, and unclaimed rewards come by mail at the end", async () => {
  await client.command("Activity", activityType, 2);
  await client.until(() => ModelManager.SevenDayTaskModel.isOpen());
  const week = ModelManager.SevenDayTaskModel;
  expect(week.curDay).toBe(1);
  expect(Object.keys(week.taskData?.records ?? {})).toHaveLength(5);
  const [ofDay5] = week.getGifts().get(5) ?? [];
  const [ofDay1] = week.getGifts().get(1) ?? [];
  // On day 1 the pack of day 5 is still locked, and the request itself must fail, not just the
  // button.
  await expect(client.request("Activity_BuyGift", { activityType, id: ofDay5.id })).rejects.toThrow();

  // Days change at midnight in the server's time zone, whatever the device's is.
  await client.skip(TimeLib.getDayResidueSecond() + 60);
  expect(week.curDay).toBe(2);
  await client.skip(DAY);
  expect(week.curDay).toBe(3);
  expect(RedManager.getTips("V_ACTIVITY_10_Gift_3")).toBe(true);
  expect(RedManager.getTips("V_ACTIVITY_10_Gift_4")).toBe(false);
  await client.open("SevenDayTaskView");
  // This day is still locked on day 3, so the tap only shows a tip.
  await client.tap("SevenDayTaskView", "dayList.4");
  expect(client.text()).toContain("活动尚未开启");
  const timeLeft = () => client.text("SevenDayTaskView", "txt_time");
  const before = timeLeft();
  // The text counts whole hours, so a skip of a few minutes might leave it unchanged.
  await client.skip(2 * HOUR);
  expect(timeLeft()).not.toBe(before);

  // Collected before the claim, because afterwards none of them is ready any more. Tasks of every
  // day count, as the button claims them all together.
  const ready = Object.values(week.tasks).flatMap((tasks) =>
    Object.values(tasks ?? {}).filter((task) => week.records.stateOf(task) === TaskState.Ready),
  );
  await client.tap("SevenDayTaskView", "btn_onekey");
  await client.takeReward();
  // Each claimed task is expected to give 4 points.
  expect(week.taskData?.point).toBe(4 * ready.length);
  await client.request("Activity_BuyGift", { activityType, id: ofDay1.id });
  expect(week.getGiftBuyTimes(ofDay1.id)).toBe(1);

  // From day 3 this leads to day 15, beyond the 14 days for which the event stays open.
  await client.skip(12 * DAY);
  expect({ isOpen: week.isOpen(), isLit: RedManager.getTips("V_ACTIVITY_10") }).toEqual({
    isOpen: false,
    isLit: false,
  });
  expect(client.visibleViews()).not.toContain("SevenDayTaskView");
  const { mailList } = await client.request("Mail_GetMail", { page: 1 });
  expect(mailList?.some(({ title }) => title === "七日目标结算")).toBe(true);
});

test("a reward of the seven-day tasks that the player can't use yet is shown at once, with the reason", async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  await client.open("SevenDayTaskView");
  await client.tap("SevenDayTaskView", "btn_onekey");
  await client.screen("AwardShowView");
  await client.wait(1);
  // The `s` flag lets the dot match line breaks between the two texts.
  expect(client.text("AwardShowView")).toMatch(/灵晶.*灰色的由驿站代存/s);
  await client.takeReward();
  await client.goHome();

  const isSigned = () => client.until(() => ModelManager.SevenDaySignModel.status);
  await client.command("Activity", ActivityType.SevenDaySign, 2);
  await client.screen("SevenDaySignView");
  // Signs days 1 to 3 and moves on after each; the fourth sign-in, whose reward is checked,
  // follows the loop.
  for (let day = 1; day < 4; day++) {
    await isSigned();
    await client.skip(DAY);
  }
  await isSigned();
  await client.wait(1);
  expect(client.text()).toMatch(/修炼香×30暂由驿站代存/);
});

test("the button of a training task leads to the training panel and shows a hint there", async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  await client.skip(DAY);
  await client.open("SevenDayTaskView");
  // Recording has to start before the tap, or the event raised by the jump would be missed.
  const guides = recordEvents("guide_open", ({ guideName }) => guideName);
  await client.tap("SevenDayTaskView", "dayList.1");
  const { ui } = await client.screen("SevenDayTaskView");
  const goal = ui.taskList.getRows().find(({ ui: { txt_name } }) => txt_name.text.includes("攻击"));
  await client.tap(goal!.ui.btn_get);
  expect(guides).toContain(`taskClick${RecordType.AttrLevel}_${FightAttrType.attack}`);
});
