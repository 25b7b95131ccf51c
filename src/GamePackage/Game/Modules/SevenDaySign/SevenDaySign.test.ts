import { expect, test } from "vitest";
import { ActivityType, ModelManager } from "#game";
import { DAY, playing } from "../../../../../tests/client";

const client = playing("oneHour");
const isOpen = () => client.visibleViews().includes("SevenDaySignView");

test("seven days are signed by themselves, one each, and then the event is gone", async () => {
  const coupons = client.money("Coupon");
  await client.command("Activity", ActivityType.SevenDaySign, 2);
  await client.until(isOpen);
  // A tap on the button signs at once, and lets the player see it.
  await client.tap("SevenDaySignView", "btn_sure");
  expect([ModelManager.SevenDaySignModel.status, isOpen()]).toEqual([true, true]);
  await expect(client.request("Activity_SevenDaySign_Reward", {})).rejects.toThrow("Record_RewardGot");
  await client.close("SevenDaySignView");

  // A day away costs nothing: the next sign-in is the second. It doesn't come at once with the income in absence.
  await client.comeBack(2 * DAY);
  await client.screen("OfflineHangView");
  await client.wait(2);
  expect(isOpen()).toBe(false);
  await client.close("OfflineHangView");
  await client.until(isOpen);
  expect(client.isSeen("SevenDaySignView", "way.day2")).toBe(true);
  // Who doesn't wait for that reads what the day has brought.
  client.sandbox.setFaults({ slow: 800 });
  for (const _tap of [1, 2]) await client.tap("SevenDaySignView", "btn_sure");
  expect(isOpen()).toBe(false);
  await client.takeReward();
  client.sandbox.setFaults({ slow: 0 });
  expect(ModelManager.SevenDaySignModel.day).toBe(2);

  // The window may stay open overnight.
  await client.open("SevenDaySignView");
  for (let day = 3; day <= 7; day++) {
    await client.skip(DAY);
    await client.until(() => ModelManager.SevenDaySignModel.status);
  }
  expect({
    day: ModelManager.SevenDaySignModel.day,
    coupons: client.money("Coupon") - coupons,
    frame: client.ownedAmount(45_181),
  }).toEqual({ day: 7, coupons: 12, frame: 1 });
  await client.close("SevenDaySignView");
  await client.skip(DAY);
  expect(ModelManager.ActivityModel.hasActivity(ActivityType.SevenDaySign)).toBe(false);
  expect(isOpen()).toBe(false);
});
