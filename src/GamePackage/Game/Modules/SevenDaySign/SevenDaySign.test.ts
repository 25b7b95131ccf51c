/*
 * Plays one client through the whole week of the sign-in: by button, by the automatic timer, after
 * a missed day and with the window left open overnight. The steps build on each other, since the
 * day, the status and the coupons carry over from one to the next.
 */
import { expect, test } from "vitest";
import { ActivityType, ModelManager } from "#game";
import { DAY, playing } from "../../../../../tests/client";

const client = playing("oneHour");
const isOpen = () => client.visibleViews().includes("SevenDaySignView");

test("each day of the seven-day sign-in is signed automatically, and then the event ends", async () => {
  const coupons = client.money("Coupon");
  await client.command("Activity", ActivityType.SevenDaySign, 2);
  await client.until(isOpen);
  await client.tap("SevenDaySignView", "btn_sure");
  expect([ModelManager.SevenDaySignModel.status, isOpen()]).toEqual([true, true]);
  // The tap has already taken today's reward, so a second request must fail.
  await expect(client.request("Activity_SevenDaySign_Reward", {})).rejects.toThrow("Record_RewardGot");
  await client.close("SevenDaySignView");

  // A missed day costs no reward: the next sign-in gives the second day's.
  await client.comeBack(2 * DAY);
  await client.screen("OfflineHangView");
  await client.wait(2);
  // The other popup is still open, so the window has to wait until it is closed.
  expect(isOpen()).toBe(false);
  await client.close("OfflineHangView");
  await client.until(isOpen);
  expect(client.isSeen("SevenDaySignView", "way.day2")).toBe(true);
  // Closed before the reply, so a pop-up shows the reward.
  client.sandbox.setFaults({ slow: 800 });
  // The first tap sends the request; the second finds no reply yet and closes the window.
  for (const _tap of [1, 2]) await client.tap("SevenDaySignView", "btn_sure");
  expect(isOpen()).toBe(false);
  await client.takeReward();
  client.sandbox.setFaults({ slow: 0 });
  expect(ModelManager.SevenDaySignModel.day).toBe(2);

  // If the window stays open overnight, it also signs in for the next day.
  await client.open("SevenDaySignView");
  for (let day = 3; day <= 7; day++) {
    await client.skip(DAY);
    // Without a tap, only the timer can set the status.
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
