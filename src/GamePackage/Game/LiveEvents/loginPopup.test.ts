/*
 * Checks when a running event announces itself after the player returns: only on the home screen,
 * once a day, and never on top of something else the player is dealing with. The tests move the
 * clock with `comeBack` and `skip`, and then watch which windows are visible.
 */
import { expect, test } from "vitest";
import { ViewManager } from "#core";
import { DAY, playing } from "../../../../tests/client";

const client = playing("everything");
client.showsAnnouncements = true;

test("a running event is announced when the player reaches the home screen, once a day", async () => {
  // The length of the absence decides what is announced: `ActLoginView` after 13 days here,
  // `KoiPreviewView` after 10 in the next test.
  await client.comeBack(13 * DAY);
  await client.open("BagView");
  await client.skip(DAY);
  expect(client.isSeen("ActLoginView")).toBe(false);
  await client.goHome();
  await client.tap("ActLoginView", "win.btn_Go");
  await client.screen("ActPrayLotteryView");
  await client.comeBack();
  // That a window stays away can only be checked after giving it enough time to appear.
  await client.wait(10);
  expect(client.isSeen("ActLoginView")).toBe(false);
});

test("while a side event announces itself, the main event isn't announced", async () => {
  await client.comeBack(10 * DAY);
  await client.goHome();
  await client.tap("KoiPreviewView", "win.btn_close");
  await client.wait(10);
  expect(client.isSeen("ActLoginView")).toBe(false);
});

test("the announcement waits until the player has taken the offline rewards", async () => {
  await client.comeBack(3 * DAY);
  await client.tap("OfflineHangView", "win.btn_ok");
  await client.screen("AwardShowView");
  await client.wait(5);
  expect(client.isSeen("ActLoginView")).toBe(false);
  await client.takeReward();
  await client.screen("ActLoginView");
});

test("on a slow connection, the announcement doesn't disturb a player who has opened the chat, and comes afterwards", async () => {
  await client.comeBack(DAY);
  await client.until(() => client.isSeen("OfflineHangView"));
  // Load the chat's files, so that it later opens before the announcement.
  await client.open("ChatView");
  client.sandbox.setFaults({ slow: 800 });
  await client.goHome();
  // The window already exists but can't be seen yet, because its files load slowly. Opening the
  // chat in just this interval is what the test is about.
  await client.until(() => ViewManager.getView("ActivityPreviewView"), "the announcement of the event");
  expect(client.isSeen("ActivityPreviewView")).toBe(false);
  // A tap takes longer, and the announcement might be shown before the chat opens.
  await client.open("ChatView");
  await client.wait(5);
  expect(client.visibleViews()).toEqual(["MainUIView", "ChatView"]);
  client.sandbox.setFaults({ slow: 0 });
  // The announcement was put off, not dropped: it appears as soon as the home screen is free
  // again.
  await client.close("ChatView");
  await client.screen("ActivityPreviewView");
});
