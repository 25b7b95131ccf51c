/*
 * Plays the story window that stands in for a video ad and checks its countdown, its closing rules
 * and when the reward is paid. `play` starts a video, and `calls` gathers both the reported ad
 * states and the reward in one list, so the tests can compare their order as well as their
 * content. The list is emptied before each test.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { AlerSystView, AlertUtil, Dispatcher, ViewManager } from "#core";
import { SDKUtil } from "#login";
import { NetWork } from "#net";
import { playing } from "../../../../../tests/client";
import { globals } from "../../../../main/globals";

const client = playing("fresh");
let calls: unknown[];
const play = () => SDKUtil.playVideo(7, 1, () => calls.push("reward"));
/**
 * Undefined once the window is closed, which the tests use to tell a closed window from a finished
 * countdown.
 */
const time = () => (ViewManager.getView("AdView") || undefined)?.ui.txt_time.text;

beforeAll(() => {
  // `AdView` reads this flag when it is created: 10 seconds in a release, otherwise 1.
  globals.__IS_RELEASE__ = true;
  Dispatcher.addEventListener("PlayAd_State", (_event, { adId, state }) => calls.push(`${adId} ${state}`), {
    name: "test",
  });
});
beforeEach(() => {
  calls = [];
});

test("reading the story that replaces a video ad until the time is up earns one reward, paid when the window is closed", async () => {
  play();
  const { ui } = await client.screen("AdView");
  expect([ui.txt_time.text, ui.txt_desc.text]).toEqual(["10秒后可获得奖励", expect.stringMatching(/.\n./)]);
  // Going back before the time is up must leave the story open, and the countdown goes on.
  ViewManager.closeTopView();
  await client.wait(9.5);
  // The first text, 10, is drawn at once and each second takes one off, so after nine ticks it
  // shows 1.
  expect(time()).toBe("1秒后可获得奖励");
  await client.wait(1);
  expect([time(), calls]).toEqual(["已获得奖励", ["7_1 1", "7_1 2"]]);
  await client.tap("AdView", "btn_close");
  await client.wait(3);
  expect([time(), calls]).toEqual([undefined, ["7_1 1", "7_1 2", "reward"]]);
});

test("opening a window that offers a video is reported to the server", async () => {
  const send = vi.spyOn(NetWork, "send");
  await client.open("PlayerUpgradeView");
  expect(send.mock.calls).toContainEqual(["Player_ViewAdvert", { id: "5_1", type: 4 }, expect.anything()]);
  await client.close("PlayerUpgradeView");
});

test("a player who closes the story early is asked first, and gets no reward", async () => {
  play();
  await client.tap("AdView", "btn_close");
  const [question] = ViewManager.viewsOf(AlerSystView);
  await client.tap(question!.ui.yesBtn);
  // Longer than the whole countdown, so a timer that outlived the window would add "7_1 2".
  await client.wait(12);
  expect([time(), calls]).toEqual([undefined, ["7_1 1", "7_1 3"]]);
});

test("the question whether to close the story early disappears when the reading time is up", async () => {
  play();
  await client.tap("AdView", "btn_close");
  expect(AlertUtil.isShowView()).toBe(true);
  await client.wait(11);
  expect(AlertUtil.isShowView()).toBe(false);
  await client.tap("AdView", "btn_close");
  expect(calls).toEqual(["7_1 1", "7_1 2", "reward"]);
});

test("during an app store review, the story's window gives the reward and closes by itself", async () => {
  vi.spyOn(SDKUtil, "isVerifyApp").mockReturnValue(true);
  play();
  await client.wait(11);
  expect([time(), calls]).toEqual([undefined, ["7_1 1", "7_1 2", "reward"]]);
});
