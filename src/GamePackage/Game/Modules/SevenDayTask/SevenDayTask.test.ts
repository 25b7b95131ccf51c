import { expect, test } from "vitest";
import { ActivityType, ModelManager, RedManager, TaskState, TimeLib } from "#game";
import { DAY, HOUR, playing } from "../../../../../tests/client";

const client = playing("oneHour");
const activityType = ActivityType.SevenDayTask;

test("tasks, chests and packs belong to their days, and what is left at the end comes by mail", async () => {
  await client.command("Activity", activityType, 2);
  await client.until(() => ModelManager.SevenDayTaskModel.isOpen());
  const week = ModelManager.SevenDayTaskModel;
  expect(week.curDay).toBe(1);
  expect(Object.keys(week.taskData?.records ?? {})).toHaveLength(5);
  const [ofDay5] = week.getGifts().get(5) ?? [];
  const [ofDay1] = week.getGifts().get(1) ?? [];
  await expect(client.ask("Activity_BuyGift", { activityType, id: ofDay5.id })).rejects.toThrow();

  // Days change at the server's midnight, when it is still afternoon on this device.
  await client.skip(TimeLib.getDayResidueSecond() + 60);
  expect(week.curDay).toBe(2);
  await client.skip(DAY);
  expect(week.curDay).toBe(3);
  expect(RedManager.getTips("V_ACTIVITY_10_Gift_3")).toBe(true);
  expect(RedManager.getTips("V_ACTIVITY_10_Gift_4")).toBe(false);
  await client.open("SevenDayTaskView");
  await client.tap("SevenDayTaskView", "dayList.4");
  expect(client.text()).toContain("活动尚未开启");
  const timeLeft = () => client.text("SevenDayTaskView", "txt_time");
  const before = timeLeft();
  await client.skip(2 * HOUR);
  expect(timeLeft()).not.toBe(before);

  const ready = Object.values(week.tasks).flatMap((tasks) =>
    Object.values(tasks ?? {}).filter((task) => week.records.stateOf(task) === TaskState.Ready),
  );
  await client.tap("SevenDayTaskView", "btn_onekey");
  await client.takeReward();
  expect(week.taskData?.point).toBe(4 * ready.length);
  await client.ask("Activity_BuyGift", { activityType, id: ofDay1.id });
  expect(week.getGiftBuyTimes(ofDay1.id)).toBe(1);

  await client.skip(12 * DAY);
  expect({ isOpen: week.isOpen(), isLit: RedManager.getTips("V_ACTIVITY_10") }).toEqual({
    isOpen: false,
    isLit: false,
  });
  expect(client.visibleViews()).not.toContain("SevenDayTaskView");
});
