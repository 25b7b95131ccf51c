import { expect, test } from "vitest";
import { ViewManager } from "#core";
import { DAY, playing } from "../../../../tests/client";

const client = playing("everything");
client.isGreeted = true;

test("an event that begins greets the player once they are at home, and once a day", async () => {
  await client.comeBack(13 * DAY);
  await client.open("BagView");
  await client.skip(DAY);
  expect(client.isSeen("ActLoginView")).toBe(false);
  await client.goHome();
  await client.tap("ActLoginView", "win.btn_Go");
  await client.screen("ActPrayLotteryView");
  await client.comeBack();
  await client.wait(10);
  expect(client.isSeen("ActLoginView")).toBe(false);
});

test("on the days of a side event that announces itself, the main event greets nobody", async () => {
  await client.comeBack(10 * DAY);
  await client.goHome();
  await client.tap("KoiPreviewView", "win.btn_close");
  await client.wait(10);
  expect(client.isSeen("ActLoginView")).toBe(false);
});

test("the greeting waits until the player has taken what was earned in absence", async () => {
  await client.comeBack(3 * DAY);
  await client.tap("OfflineHangView", "win.btn_ok");
  await client.screen("AwardShowView");
  await client.wait(5);
  expect(client.isSeen("ActLoginView")).toBe(false);
  await client.takeReward();
  await client.screen("ActLoginView");
});

test("on a slow line a greeting leaves those alone who have opened the chat meanwhile, and comes after it", async () => {
  await client.comeBack(DAY);
  await client.until(() => client.isSeen("OfflineHangView"));
  // It is loaded by now, so later it comes before the greeting, whose arrival mustn't close it.
  await client.open("ChatView");
  client.sandbox.setFaults({ slow: 800 });
  await client.goHome();
  await client.until(() => ViewManager.getView("ActivityPreviewView"), "the greeting");
  expect(client.isSeen("ActivityPreviewView")).toBe(false);
  // At once: a finger takes longer, and the greeting may be there by then.
  await client.open("ChatView");
  await client.wait(5);
  expect(client.visibleViews()).toEqual(["MainUIView", "ChatView"]);
  client.sandbox.setFaults({ slow: 0 });
  await client.close("ChatView");
  await client.screen("ActivityPreviewView");
});
