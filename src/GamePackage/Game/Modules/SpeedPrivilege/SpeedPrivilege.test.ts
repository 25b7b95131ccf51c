/*
 * Takes speed-ups through the home button and its window, and reads the result from the battle
 * speed and the button's text. The tests share one client and run in order, so used speed-ups,
 * bought cards and skipped time carry over while the player stays the same. Skipping a day makes
 * the free speed-up available again.
 */
import { expect, test, vi } from "vitest";
import { ActivityType, ModelManager, PrivilegeCardType } from "#game";
import { SDKUtil } from "#login";
import { DAY, MINUTE, playing } from "../../../../../tests/client";
import { BattleConfigure } from "../Battle/Const/BattleConfigure";
import { buyWithCoupons } from "../Recharge/testing";

const client = playing("oneHour");
const state = () => [BattleConfigure.BattleSpeed, client.text("MainUIView", "speedBtn")];
/**
 * Some seconds may have passed since the start, so both 15:00 and 14:58 match.
 */
const running = expect.stringMatching(/^1[45]:\d\d$/);

async function take(button: "win.btn_free" | "win.btn_video") {
  await client.tap("MainUIView", "speedBtn");
  // Slow answers leave the first request pending when the second tap arrives.
  client.sandbox.game.faults.set({ slow: 500 }, 1000);
  for (const _tap of [1, 2]) await client.tap("SpeedPrivilegeView", button);
  await client.until(() => !client.isSeen("SpeedPrivilegeView"));
}

test("a speed-up doubles the battle speed until its countdown ends, also after a new login", async () => {
  await take("win.btn_free");
  expect(state()).toEqual([2, running]);
  await client.comeBack();
  await client.tap("MainUIView", "speedBtn");
  await client.tap("SpeedPrivilegeView", "win.btn_video");
  // While a speed-up runs, the video button only shows a message and the speed stays at 2.
  expect([client.text().includes("正在加速中"), BattleConfigure.BattleSpeed]).toEqual([true, 2]);
  await client.goHome();
  await client.skip(15 * MINUTE);
  expect(state()).toEqual([1, "X2"]);
});

test("after the free speed-up, three are available for videos; then the life card is offered, and the next day all start over", async () => {
  await client.enter("oneHour2");
  // Reports the video as watched at once, so the reward follows without a player.
  const videos = vi.spyOn(SDKUtil, "playVideo").mockImplementation((_kind, _id, watched) => watched());
  await take("win.btn_free");
  await client.skip(15 * MINUTE);
  for (let i = 0; i < 3; i++) {
    await take("win.btn_video");
    await client.skip(15 * MINUTE);
  }
  expect(videos).toHaveBeenCalledTimes(3);
  videos.mockRestore();
  // With no videos left, the offer isn't highlighted.
  expect(client.isSeen("MainUIView", "speedBtn.img_red")).toBe(false);
  await client.open("SpeedPrivilegeView");
  // With everything used up the window offers the life card first; on the next day it is the card
  // against ads again.
  expect(client.text("SpeedPrivilegeView")).toMatch(/0\/3[\s\S]*终身卡/);
  // The server refuses a fifth speed-up by itself, whatever the window allows.
  await expect(client.request("Activity_SpeedPrivilege_GetSpeedUp", {})).rejects.toThrow(
    "SpeedPrivilege_TimesDone",
  );
  await client.skip(DAY);
  expect(client.text("SpeedPrivilegeView")).toMatch(/免费次数：1\/1[\s\S]*免广告卡/);
  await client.goHome();
});

test("two quick taps start one speed-up, without an error", async () => {
  client.sandbox.game.faults.set({ slow: 500 }, 2000);
  await client.tap("MainUIView", "speedBtn");
  // The string has two characters, so this taps twice.
  for (const _ of "12") await client.tap("SpeedPrivilegeView", "win.btn_free");
  await client.until(() => !client.isSeen("SpeedPrivilegeView"));
  await client.wait(1);
  // The second tap finds the request pending and does nothing, not even show the message about a
  // running speed-up.
  expect([state(), client.text().includes("加速中")]).toEqual([[2, running], false]);
  // Gives the next test a free speed-up again.
  await client.skip(DAY);
});

test("the fight card raises a running speed-up at once, and its second grade enables automatic boss fights", async () => {
  await take("win.btn_free");
  await buyWithCoupons(client, ActivityType.Privilege, PrivilegeCardType.k_Fight);
  // The purchase lifts the speed from 2 to 3 while the same countdown goes on.
  expect(state()).toEqual([3, running]);
  await client.open("SpeedPrivilegeView");
  // The first grade doesn't include automatic boss fights, so this tap leads to the card's window
  // instead.
  await client.tap("SpeedPrivilegeView", "win.btnAuto");
  await client.close("FightCardView");
  await buyWithCoupons(
    client,
    ActivityType.Privilege,
    ModelManager.PrivilegeModel.getNextId(PrivilegeCardType.k_Fight),
  );
  await client.tap("SpeedPrivilegeView", "win.btnAuto");
  expect([BattleConfigure.BattleSpeed, ModelManager.ChapterModel.checkAutoChallengeBoss()]).toEqual([
    4,
    true,
  ]);
  await client.wait(30);
  await client.enter("tenMinutes");
  await client.wait(1.5);
  // The raised speed must not carry over to a player who doesn't have the button yet.
  expect([BattleConfigure.BattleSpeed, client.isSeen("MainUIView", "speedBtn")]).toEqual([1, false]);
});
