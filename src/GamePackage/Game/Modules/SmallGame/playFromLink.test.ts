/*
 * Plays the trial game that a client started with the query `sgame=1` gets, and checks when toasts
 * are held back. The tests share one client and run in order: the first lets the time run out and
 * ends in the main game, the second opens the enter view again and closes it early.
 */
import { expect, test } from "vitest";
import { RollTips } from "#game";
import { playing } from "../../../../../tests/client";

const client = playing("fresh", { device: { query: { sgame: "1" } } });

test("a link starts a trial game of two minutes, which then leads to the main game with the rewards won", async () => {
  await client.screen("SGameEnterView");
  // The trial's window is open, so this toast must not appear, while the message about the locked
  // station must.
  RollTips.show("hidden");
  await client.tap("SGameEnterView", "station3");
  expect(client.text()).toContain("完成前置关卡解锁");
  expect(client.text()).not.toContain("hidden");

  const before = client.money("Diamond");
  await client.tap("SGameEnterView", "btn_test");
  await client.wait(1);
  expect(client.text("SGameEnterView", "txt_level")).toBe("第2关");
  expect(Number(client.money("Diamond")) - Number(before)).toBe(10);
  await client.tap("SGameEnterView", "btn_chanllenge");
  expect(client.isSeen("Match3GameView", "clock")).toBe(true);

  // One second more than the two minutes.
  await client.wait(121);
  expect(client.text("AlertView", "label")).toBe("开启新世界,点确认进游戏");
  // The rewards come only after the alert is confirmed.
  expect(client.isSeen("AwardShowView")).toBe(false);
  await client.tap("AlertView", "okBtn");
  await client.takeReward();
  expect(client.isSeen("Match3GameView")).toBe(false);
  RollTips.show("heard");
  await client.wait(0.5);
  expect(client.text()).toContain("heard");
});

test("a player who closes the trial game before its time is up reads the main game's toasts", async () => {
  await client.open("SGameEnterView");
  await client.close("SGameEnterView");
  RollTips.show("refused");
  await client.wait(0.5);
  expect(client.text()).toContain("refused");
});
