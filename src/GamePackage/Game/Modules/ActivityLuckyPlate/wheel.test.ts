import { expect, test, vi } from "vitest";
import { ModelManager, RedManager } from "#game";
import { DAY, MINUTE, playing } from "../../../../../tests/client";

const client = playing("everything");
const VIEW = "ActivityLuckyPlateView";
const isLit = () => Boolean(RedManager._tipsValue.V_ACTIVITY_43);
const times = () => client.text(VIEW, "txt_times");

async function turn() {
  await client.tap(VIEW, "btn_lottery");
  await client.until(() => client.isSeen("AwardShowView"), "the prize", 7);
  await client.wait(0.5);
}

test("the lucky wheel's needle stops at the prize, and the next turn is only possible after a pause", async () => {
  await client.open(VIEW);
  expect([times(), isLit()]).toEqual(["今日剩余次数：3次", true]);
  for (const left of [2, 1]) {
    await turn();
    const { ui } = await client.screen(VIEW);
    const place = (Math.round(ui.img_pointer.rotation / 30) % 12) as 0;
    expect(ui[`img_sel${place}`].visible).toBe(true);
    expect(client.texts("AwardShowView")).toContain(ui[`itemCell${place}`].ui.txt_num.text);
    await client.takeReward();
    expect([times(), isLit()]).toEqual([`今日剩余次数：${left}次`, false]);
    await client.tap(VIEW, "btn_lottery");
    expect(client.text("RollTipsView")).toContain("请耐心等待");
    await client.skip(5 * MINUTE);
    await client.wait(4);
    expect(isLit()).toBe(true);
  }
});

test("a player who closes the lucky wheel while it is turning still sees the prize, once", async () => {
  await client.tap(VIEW, "btn_lottery");
  await client.wait(1);
  await client.tap(VIEW, "btn_close");
  await client.takeReward();
  await client.wait(6);
  expect(client.isSeen("AwardShowView")).toBe(false);
  await client.skip(6 * MINUTE);
  await client.open(VIEW);
});

test("after the lucky wheel's free turns, two more are possible for videos, and then none until the next day", async () => {
  for (const left of ["2", "1"]) {
    expect(times()).toBe(`今日剩余广告抽奖次数：${left}次`);
    await client.tap(VIEW, "btn_lottery");
    await client.watchVideo();
    await client.until(() => client.isSeen("AwardShowView"), "the prize", 7);
    await client.takeReward();
    await client.skip(6 * MINUTE);
  }
  await client.tap(VIEW, "btn_lottery");
  expect(client.text("RollTipsView")).toContain("今日抽奖次数已达上限");
  await expect(client.request("Activity_OnlineTurntable_ChooseReward", {})).rejects.toThrow(
    "OLTurntable_TimesNotEnough",
  );
  await client.skip(DAY);
  expect(times()).toBe("今日剩余次数：3次");
});

test("a player who leaves the lucky wheel before the server replies still sees the prize", async () => {
  const pause = vi.spyOn(ModelManager.PackModel, "setPauseOpenBox");
  client.sandbox.game.faults.set({ slow: 800 }, 3000);
  await client.tap(VIEW, "btn_lottery");
  await client.tap(VIEW, "btn_close");
  await client.until(() => client.isSeen("AwardShowView"), "the prize", 3);
  await client.takeReward();
  expect(pause.mock.lastCall).toEqual([false, "ActivityLuckyPlateModel"]);
});

test("a double tap that turns the lucky wheel causes no complaint", async () => {
  await client.skip(6 * MINUTE);
  await client.open(VIEW);
  client.tapsTwice = true;
  await client.tap(VIEW, "btn_lottery");
  client.tapsTwice = false;
  expect(client.text()).not.toContain("请耐心等待");
  await client.until(() => client.isSeen("AwardShowView"), "the prize", 7);
});
