/*
 * Tests the flying chest through a driven client: when it comes, where it stays hidden, how many
 * can be claimed a day, and what happens when a video, the connection or a dismissal fails. Each
 * test starts with a new player, and most use `nextChest` to skip the waiting time. Claims are
 * read from the model's `flyBoxData`, and spies replace the video where a test must control how it
 * ends.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { Scheduler, ViewManager } from "#core";
import { DynamicConfigData, ModelManager } from "#game";
import { SDKUtil } from "#login";
import { NetWork } from "#net";
import { DAY, MINUTE, playing } from "../../../../../tests/client";

const client = playing("oneHour");
/**
 * Adds up the kinds: two claims of one kind and one of another give 3.
 */
const claims = () =>
  Object.values(ModelManager.FlyBoxModel.flyBoxData).reduce((sum, { times }) => sum + times, 0);
const isFlying = () => ViewManager.isOpenView("FlyView");

beforeEach(async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
});

async function nextChest() {
  await client.skip(3 * MINUTE);
  await client.screen("FlyView");
  await client.wait(4);
}

test("a flying chest comes after the waiting time, only on the home screen, and a missed one isn't counted", async () => {
  await client.skip(2 * MINUTE);
  await client.wait(9);
  await client.open("TerritoryView");
  await client.skip(2 * MINUTE);
  // Longer than the model's 8 seconds between checks, so at least one check has come round while
  // the player was away from the home screen.
  await client.wait(9);
  expect(isFlying()).toBe(false);
  await client.goHome();
  await client.screen("FlyView");
  await client.open("TerritoryView");
  expect(client.isSeen("FlyView")).toBe(false);
  // This closes all windows. The flying chest's then opens again.
  await client.goHome();
  await client.screen("FlyView");
  // Nobody taps the chest, so it leaves by itself and sends a dismissal, which must not count as a
  // claim.
  await client.until(() => !isFlying());
  // Long enough for two more checks, so a chest that was offered again would be noticed.
  await client.wait(20);
  expect([isFlying(), claims()]).toEqual([false, 0]);
});

test("the number of flying chests and their diamonds per day matches the table, and starts over the next day", async () => {
  const kinds = Object.values(DynamicConfigData.t_FlyBox);
  const chests = kinds.reduce((sum, { number }) => sum + number, 0);
  const diamonds = client.money("Diamond");
  for (let chest = 0; chest < chests; chest++) {
    await nextChest();
    await client.tap("FlyView", "way.box");
    await client.tap("FlyBoxView", "btn_video");
    await client.watchVideo();
    await client.goHome();
  }
  // Only the first kind in the table is expected to add diamonds: its number of chests times the
  // amount in each.
  expect([claims(), client.money("Diamond") - diamonds]).toEqual([
    chests,
    kinds[0].number * kinds[0].effect[0],
  ]);
  await client.skip(10 * MINUTE);
  await client.wait(9);
  expect(isFlying()).toBe(false);
  // The server keeps the daily limit as well and refuses a claim sent past the client's own
  // checks.
  await expect(client.request("FlyBox_OperatorFlyBox", { type: 1 })).rejects.toThrow("FlyBox_ErrorData");
  await client.skip(DAY);
  await nextChest();
});

test("the test command announces a flying chest of the requested kind", async () => {
  for (const kind of [3, 1]) {
    await client.command("FlyBox", 2, kind);
    expect(await client.request("FlyBox_QueryFlyBox", {})).toMatchObject({ result: 1, id: kind });
  }
});

test("no flying chest is shown over the dungeon page or a popup, because it would cover the buttons", async () => {
  await client.open("MainUICopyView");
  await client.skip(3 * MINUTE);
  // `isFlying` only tells that the window is open, while `isSeen` tells whether it is visible.
  // Here the chest is open but hidden.
  await client.until(isFlying);
  await client.wait(1);
  expect(client.isSeen("FlyView")).toBe(false);
  await client.close("MainUICopyView");
  expect(client.isSeen("FlyView")).toBe(true);
  for (const popup of ["DailyTaskView", "MountView", "AttsCompareView"] as const) {
    await client.open(popup, { attrs: {} });
    expect(client.isSeen("FlyView")).toBe(false);
    await client.close(popup);
    expect(client.isSeen("FlyView")).toBe(true);
  }
});

test("one video opens a flying chest, even if the connection was lost during it", async () => {
  client.expectError(/onError/);
  const video = vi.spyOn(SDKUtil, "playVideo").mockImplementation((_kind, _id, onWatched) => {
    // The connection goes before the video's callback comes, so the claim is first sent while
    // offline and has to be sent again.
    client.sandbox.setFaults({ gone: true }, 3000);
    Scheduler.scheduleOnce(0.5, onWatched);
  });
  // Registered before the steps that can fail, so the real function comes back even after a failed
  // assertion.
  onTestFinished(() => video.mockRestore());
  await nextChest();
  await client.tap("FlyView", "way.box");
  await client.tap("FlyBoxView", "btn_video");
  await client.wait(1);
  // The claim is already under way, so this second click must not start another video. The call
  // count below checks that.
  client.find("FlyBoxView", "btn_video").fireClick();
  await client.until(() => !client.isSeen("FlyBoxView"), "the chest's contents");
  expect([claims(), video.mock.calls.length]).toEqual([1, 1]);
});

test("a video that ends after the flying chest's window was closed still opens the chest", async () => {
  await nextChest();
  await client.tap("FlyView", "way.box");
  const video = vi.spyOn(SDKUtil, "playVideo").mockImplementation((_kind, _id, onWatched) => {
    // The video ends after 3 seconds, when the window is long closed. The wait of 4 seconds below
    // covers that.
    Scheduler.scheduleOnce(3, onWatched);
  });
  onTestFinished(() => video.mockRestore());
  await client.tap("FlyBoxView", "btn_video");
  await client.tap("FlyBoxView", "btn_close");
  await client.wait(4);
  expect(claims()).toBe(1);
});

test("a flying chest that the player declines after no video could be played doesn't come back", async () => {
  const playVideo = vi.spyOn(SDKUtil, "playVideo").mockImplementation((_kind, id, onWatched) => {
    Reflect.get(SDKUtil, "playPlatformAd")(String(id), onWatched);
  });
  onTestFinished(() => playVideo.mockRestore());
  await nextChest();
  await client.tap("FlyView", "way.box");
  await client.tap("FlyBoxView", "btn_video");
  // Closing sends a dismissal only if the failed video has put the window back to "offered".
  // Otherwise the server would still offer the chest and it would return.
  await client.tap("FlyBoxView", "btn_close");
  await client.wait(20);
  expect(isFlying()).toBe(false);
});

test("the client asks the server once whether a flying chest is due, and then waits until the next one can come", async () => {
  await nextChest();
  await client.until(() => !isFlying(), "the chest to disappear", 30);
  // The spy starts after the chest has gone, so earlier queries aren't counted. About seven checks
  // fit into the next 60 seconds, but the first reply moves `netTime` ahead and the others send
  // nothing.
  const send = vi.spyOn(NetWork, "send");
  onTestFinished(() => send.mockRestore());
  await client.wait(60);
  expect(send.mock.calls.filter(([name]) => name === "FlyBox_QueryFlyBox")).toHaveLength(1);
});

test("a flying chest disappears even if the server refuses to dismiss it", async () => {
  await nextChest();
  // The chest is dismissed behind the window's back, so the dismissal that the window sends later
  // is refused and it has to close on failure too.
  await client.request("FlyBox_OperatorFlyBox", { type: 0 });
  await client.until(() => !isFlying(), "the chest to disappear", 30);
});
