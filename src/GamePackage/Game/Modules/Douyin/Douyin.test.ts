/*
 * Plays the side bar, desktop shortcut and screen recording features against a simulated host app
 * whose requests succeed at once. The tests share one client, the list of app calls and the launch
 * options, and run in order: the second test skips the call that the first one logged, and the
 * last one enters a new game so that the reward for sharing can be earned again. Recorder events
 * reach the game through the listeners it registers.
 */
import { expect, test, vi } from "vitest";
import { ModelManager, RecordUtil, TimeLib } from "#game";
import type { GameRecorder, MiniGameAppApi } from "#host";
import { playing } from "../../../../../tests/client";

const appCalls: string[] = [];
/**
 * The app hands out this same object, so changing scene in a test affects the game's next look at
 * the launch options.
 */
const launch = { scene: "" };
const listeners: { start?(): void; stop?(recording: { videoPath: string }): void } = {};
/**
 * start and stop call the listeners synchronously, so the game hears of the start or end before
 * the call returns.
 */
const recorder: GameRecorder = {
  start: () => listeners.start?.(),
  stop: () => listeners.stop?.({ videoPath: "clip" }),
  pause() {},
  resume() {},
  onStart: (callback) => void (listeners.start = callback),
  onStop: (callback) => void (listeners.stop = callback),
  onPause() {},
  onResume() {},
  onError() {},
};
const app: MiniGameAppApi = {
  getLaunchOptionsSync: () => launch,
  checkScene: ({ success }) => success?.({ isExist: true }),
  navigateToScene({ success }) {
    appCalls.push("side bar");
    success?.({});
  },
  addShortcut: ({ success }) => success?.({}),
  getGameRecorderManager: () => recorder,
  shareAppMessage({ extra, success }) {
    appCalls.push(`share ${extra?.videoPath}`);
    success?.({});
  },
};
const client = playing("oneHour", { device: { kind: "bytedance", isSimulated: true, app } });

const homeButtons = async () => {
  const { ui } = await client.screen("MainUIView");
  const inSight = ui.MainUIMutual.ui.list_btns.getRows().filter(({ alpha }) => alpha > 0);
  return inSight.filter(({ text }) => /侧边栏|添加桌面/.test(text));
};
const homeButtonTexts = async () => (await homeButtons()).map(({ text }) => text);

test("a player who opens the game from the app's side bar is rewarded once, and then the button disappears", async () => {
  await client.stopFighting();
  expect(await homeButtonTexts()).toEqual(["侧边栏", "添加桌面"]);
  await client.tap((await homeButtons())[0]);
  await client.tap("DouyinView", "win.btn_go");
  await client.wait(1);
  // Going to the side bar isn't enough: the status stays 0 until the game is launched from there.
  expect([appCalls, ModelManager.DouyinModel.getStatus()]).toEqual([["side bar"], 0]);

  launch.scene = "023040";
  await client.comeBack(1);
  // The daily sign-in window opens automatically.
  await client.wait(2);
  await client.goHome();
  const before = client.money("Diamond");
  await client.open("DouyinView");
  await client.tap("DouyinView", "win.btn_go");
  await client.takeReward();
  await client.close("DouyinView");
  // The first 50 diamonds come from the side bar task, and only its button goes; adding the
  // shortcut below brings the sum to 100.
  expect([client.money("Diamond") - before, await homeButtonTexts()]).toEqual([50, ["添加桌面"]]);
  await client.tap((await homeButtons())[0]);
  await client.takeReward();
  expect([client.money("Diamond") - before, await homeButtonTexts()]).toEqual([100, []]);
  // Sent directly, because the button is gone: the server must refuse a second claim by itself.
  await expect(client.request("Activity_DouyinActivity_GetReward", { activityType: 95 })).rejects.toThrow(
    "HadGetRewards",
  );
});

test("a screen recording of at least ten seconds can be shared, the first time for a reward; a shorter one can't", async () => {
  const record = async (seconds: number) => {
    await client.tap("MainUIView", "MainUIMutual.btn_record.btn");
    // The extra 0.2 seconds make sure that the last full second has been counted.
    await client.wait(seconds + 0.2);
    expect(RecordUtil.instance.recordTime).toBe(seconds);
    await client.tap("MainUIView", "MainUIMutual.btn_record.btn");
    await client.wait(0.5);
  };
  const before = client.money("Diamond");
  await record(9);
  expect(client.text()).toContain("录像少于10秒，无法分享");
  for (let video = 0; video < 2; video++) {
    await record(10);
    await client.tap("AlertView", "yesBtn");
    if (video === 0) await client.takeReward();
  }
  await client.wait(1);
  // The first entry is the side bar call of the test before. Two shares must bring only one reward
  // of 30.
  expect([appCalls.slice(1), client.money("Diamond") - before]).toEqual([["share clip", "share clip"], 30]);
});

test("a screen recording that the app ends by itself can be shared, too", async () => {
  await client.tap("MainUIView", "MainUIMutual.btn_record.btn");
  await client.wait(10.2);
  expect(client.text("MainUIView", "MainUIMutual.btn_record")).toContain("00:10");
  recorder.stop();
  await client.wait(0.5);
  expect(client.text("MainUIView", "MainUIMutual.btn_record")).toContain("录像");
  await client.tap("AlertView", "noBtn");
});

test.each([
  ["hasn't reported", () => {}],
  [
    "fails to report",
    () => {
      client.expectError("the host's stop failed");
      throw new Error("not recording");
    },
  ],
])("a new recording can be started if the app %s the end of the last one", async (_case, onStop) => {
  const stop = vi.spyOn(recorder, "stop").mockImplementation(onStop);
  const button = ["MainUIView", "MainUIMutual.btn_record.btn"] as const;
  // The second pass is the real check: it fails if the first recording left the button or the
  // timer in its old state.
  for (let recording = 0; recording < 2; recording++) {
    await client.tap(...button);
    await client.wait(3.2);
    expect(client.text(...button)).toBe("00:03");
    await client.tap(...button);
    await client.wait(2);
    expect(client.text(...button)).toBe("录像");
  }
  stop.mockRestore();
});

test("a recording goes on during a new login, and the reward for sharing it survives a lost connection", async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  const before = client.money("Diamond");
  const button = ["MainUIView", "MainUIMutual.btn_record.btn"] as const;
  await client.tap(...button);
  await client.wait(5.2);
  await client.comeBack(30);
  await client.stopFighting();
  await client.wait(5);
  await client.goHome();
  expect(client.text(...button)).toBe(TimeLib.formatTime(RecordUtil.instance.recordTime));
  await client.tap(...button);
  // The connection is dead before the claim is sent, so the reward can only arrive through a later
  // attempt.
  client.sandbox.game.freeze();
  await client.tap("AlertView", "yesBtn");
  await client.wait(30);
  expect(client.money("Diamond") - before).toBe(30);
});
