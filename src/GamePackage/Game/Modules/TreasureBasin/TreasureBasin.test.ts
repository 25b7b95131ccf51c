/*
 * Plays the treasure basin through a test client and checks when its button shows, that a running
 * draw refuses another, and that a win appears even if the player leaves early. The tests share
 * one client: the first starts the event, and the later ones build on it.
 */
import { expect, test } from "vitest";
import { ActivityType, ModelManager } from "#game";
import { increaseCounter } from "#rules";
import { SALE_SERVER } from "../../../../../sandbox/features/TreasureBasin/serverWithSale";
import { playing } from "../../../../../tests/client";
import type { TreasureBasinModel } from "./TreasureBasinModel";

const client = playing("everything");
const VIEW = "TreasureBasinView";

test("the treasure basin has a button on sale servers, and a player who leaves during the animation sees the win once", async () => {
  await client.stopFighting();
  await client.command("Activity", ActivityType.TreasureBasin, 2);
  await client.give("Coupon", 30);
  const hasButton = () => ModelManager.TreasureBasinModel.checkVisibleShow(ActivityType.TreasureBasin);
  expect(hasButton()).toBe(false);
  const server = ModelManager.LoginModel.getLoginServerInfo()!;
  const home = server.unit_server;
  server.unit_server = SALE_SERVER;
  expect(hasButton()).toBe(true);
  // Put back at once, because the login data is shared with everything that follows.
  server.unit_server = home;
  await client.open(VIEW);
  // A quick double tap must count as one. A second tap that got through would bring up the refusal
  // text.
  client.tapsTwice = true;
  await client.tap(VIEW, "win.btn_bet");
  client.tapsTwice = false;
  expect(client.text()).not.toContain("聚宝盆还在转");
  // The light runs for at least 1800 / 480 = 3.75 seconds, so after one second the next tap must
  // be refused.
  await client.wait(1);
  await client.tap(VIEW, "win.btn_bet");
  expect(client.text()).toContain("聚宝盆还在转");
  expect(client.money("Coupon")).toBeGreaterThan(30);
  await client.close(VIEW);
  await client.takeReward();
  // Outlasts what would have been left of the animation, which must not show the win again.
  await client.wait(6);
  expect(client.visibleViews()).not.toContain("AwardShowView");
});

test("a player who leaves the treasure basin before the server replies still sees the win", async () => {
  await client.open(VIEW);
  // Holds the reply back until the view is closed, so that the model has to show the win itself.
  client.sandbox.game.faults.set({ slow: 800 }, 3000);
  await client.tap(VIEW, "win.btn_bet");
  await client.close(VIEW);
  await client.until(() => client.isSeen("AwardShowView"), "the win", 3);
  await client.takeReward();
});

test("the treasure basin's button disappears after the last draw", async () => {
  const server = ModelManager.LoginModel.getLoginServerInfo()!;
  const home = server.unit_server;
  server.unit_server = SALE_SERVER;
  await client.give("Coupon", 1000);
  client.onServer((player) => increaseCounter(player, "AccRMB", 328));
  await client.goHome();
  const homeButtons = () => client.text("MainUIView", "MainUIMutual");
  await client.until(() => homeButtons().includes("聚宝盆"), "the basin's button");
  await client.open(VIEW);
  const model = ModelManager.getActModelByActType(ActivityType.TreasureBasin) as TreasureBasinModel;
  // Taking each reward clears the way for the next tap.
  while (model.getCurNum() > 0) {
    await client.tap(VIEW, "win.btn_bet");
    await client.takeReward();
  }
  await client.close(VIEW);
  expect(homeButtons()).not.toContain("聚宝盆");
  server.unit_server = home;
});
