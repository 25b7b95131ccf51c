/*
 * Plays the game club against a simulated platform that encrypts its data, asks for permission and
 * keeps track of visible buttons. The tests set what the platform will answer in `club`, act
 * through the game's windows or the recorded callbacks, and then compare requests, records and
 * visible buttons. Client, `club` and the recorded callbacks are shared by all tests, so their
 * order matters: later ones rely on the open window and on values left by earlier ones.
 */
import { createCipheriv } from "node:crypto";
import { expect, onTestFinished, test } from "vitest";
import { ViewManager } from "#core";
import { ModelManager, RedManager } from "#game";
import { type ClubButtonOptions, guarded, type MiniGameAppApi } from "#host";
import { UIRoot } from "#uikit";
import { playing } from "../../../../../tests/client";
import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";

const VIEW = "GameClubView";
/**
 * The key has 16 bytes, the length that AES-128 requires. The simulated platform encrypts with the
 * same key that the game finds in its storage.
 */
const PLAYER = { openid: "somebody", session_key: Buffer.alloc(16, 7).toString("base64") };

/** Simulated state of the platform's club. */
const club = {
  values: {} as Record<number, number>,
  isAllowed: true,
  agreesWhenAsked: false,
  asked: 0,
  refused: 0,
  /** Of the platform's latest button, in pixels of the window. */
  place: undefined as ClubButtonOptions["style"] | undefined,
};
/**
 * Tap callbacks are added as buttons are made and never removed, so `taps[0]` belongs to the first
 * button.
 */
const taps: (() => void)[] = [];
/**
 * Holds the links of the visible buttons. A button without a link counts as `club`.
 */
const shown = new Set<string>();
const onReturn: (() => void)[] = [];

const app: MiniGameAppApi = {
  getSystemInfoSync: () => ({ screenWidth: 1600, screenHeight: 900 }),
  getStorageSync: () => PLAYER,
  onShow: (callback) => void onReturn.push(callback),
  createGameClubButton({ openlink = "club", style }) {
    club.place = style;
    return {
      show: () => void shown.add(openlink),
      hide: () => void shown.delete(openlink),
      destroy: () => void shown.delete(openlink),
      onTap: (tap) => void taps.push(tap),
    };
  },
  getGameClubData({ dataTypeList, success, fail }) {
    // Requests are counted before the permission is checked, so refused ones count too.
    club.asked++;
    if (!club.isAllowed) return fail?.();
    // Types without a set value are answered with 0, so a test names only what it needs.
    const dataList = dataTypeList.map(({ type }) => ({ dataType: { type }, value: club.values[type] ?? 0 }));
    const cipher = createCipheriv("aes-128-cbc", Buffer.from(PLAYER.session_key, "base64"), Buffer.alloc(16));
    // `update` holds back bytes that do not yet fill a base64 group, and `final` continues with
    // them, so the two strings can simply be joined.
    const encryptedData =
      cipher.update(JSON.stringify({ dataList }), "utf8", "base64") + cipher.final("base64");
    success?.({ encryptedData, iv: Buffer.alloc(16).toString("base64") });
  },
  authorize({ success, fail }) {
    // The answer becomes the permission, so after an agreement the next data request succeeds.
    club.isAllowed = club.agreesWhenAsked;
    if (club.isAllowed) return success?.({});
    club.refused++;
    fail?.();
  },
};
const client = playing("oneHour", { device: { kind: "wechat", isSimulated: true, app: guarded(app) } });
const visitClub = async () => {
  taps[0]();
  await client.wait(1);
};

test("what a player does in the platform's game club is rewarded, and requested at most every five seconds", async () => {
  await client.stopFighting();
  LoadingConfig.publicSetting!.data!.qqGroupBanner = { red_dot: 1, time: 1 };
  await client.open(VIEW);
  await client.wait(1);
  expect([...shown]).toEqual(["club"]);
  const before = client.money("Diamond");
  await client.tap(VIEW, "win.gameClubPanel.btn_getReward");
  expect(client.text()).toContain("请先完成任务");

  // For joining the club (1), the platform sends the time, not a count.
  club.values = { 1: 1_700_000_000, 4: 3 };
  await visitClub();
  await visitClub();
  // The second visit comes about a second after the first, within the five seconds, so only one
  // request is made. The platform's button is hidden as soon as a reward waits, which leaves the
  // game's own button free to be tapped.
  expect([club.asked, [...shown]]).toEqual([1, []]);
  await client.tap(VIEW, "win.gameClubPanel.btn_getReward");
  await client.takeReward();
  await client.tap(VIEW, "win.gameClubPanel.list_tab1.2");
  await client.tap(VIEW, "win.gameClubPanel.list_task.0.btn_get");
  await client.takeReward();
  expect(client.money("Diamond") - before).toBe(120);
  const claim = (taskId: number) =>
    client.request("Activity_GameCommunity_GetReward", { activityType: 51, taskId });
  // Task 1 was collected above and cannot be collected again; task 3 has no count yet.
  await expect(claim(1)).rejects.toThrow("RewardIsGet");
  await expect(claim(3)).rejects.toThrow("CountNotEnough");
});

test("after the player has given permission, no second tap is needed; a player who refuses is asked only once", async () => {
  // Waits longer than the five seconds between requests, or the visit below would load nothing.
  await client.wait(6);
  Object.assign(club, { isAllowed: false, agreesWhenAsked: true, asked: 0 });
  club.values[5] = 1;
  await visitClub();
  // The first request is refused, the player agrees, and the request is repeated without another
  // tap: two in all. The value for type 5 ends up in the record of task 3.
  expect([club.asked, ModelManager.GameClubModel.taskRecords[3].value]).toEqual([2, 1]);

  await client.wait(6);
  Object.assign(club, { isAllowed: false, agreesWhenAsked: false });
  await visitClub();
  expect([client.text().includes("获取游戏圈信息失败，是否去授权？"), [...shown]]).toEqual([true, []]);
  ViewManager.closeTopView();
  await client.wait(1);
  // Closing the question brings the button back but does not ask the platform again, so the count
  // of refusals stays at 1.
  expect([club.refused, [...shown]]).toEqual([1, ["club"]]);
});

test("the club's posts have buttons of their own, only on their page, and posts that were seen show no red dot", async () => {
  await client.tap(VIEW, "win.gameClubPanel.list_tab1.3");
  await client.wait(0.5);
  // The links are sorted, because the set keeps the order in which buttons were shown.
  expect([[...shown].sort(), RedManager._tipsValue.GameClub_hot]).toEqual([
    ["club", "post-1", "post-2", "post-3"],
    false,
  ]);
  await client.tap(VIEW, "win.list_tab.0");
  await client.wait(0.5);
  expect([[...shown], RedManager.getTips("GameClub_QQ")]).toEqual([[], false]);
  await client.close(VIEW);
});

test("a player who returns to the game sees their new club data, which are loaded once, also after a new login", async () => {
  // A second login in the same program would reveal a listener that is registered once per login:
  // `onReturn` must still have one entry.
  await client.enter("oneHour");
  await client.stopFighting();
  await client.open(VIEW);
  await client.wait(6);
  Object.assign(club, { isAllowed: true, asked: 0 });
  club.values[4] = 9;
  // Calling the recorded callbacks is how the platform reports the player's return. No tap is
  // involved, so the one request stems from the return alone.
  for (const callback of onReturn) callback();
  await client.wait(1);
  expect([onReturn.length, club.asked, ModelManager.GameClubModel.taskRecords[2].value]).toEqual([1, 1, 9]);
});

test("the platform's buttons are hidden while a pop-up covers the game club's window", async () => {
  await client.tap(VIEW, "win.gameClubPanel.list_tab1.2");
  expect([...shown]).toEqual(["club"]);
  ViewManager.open("NameEditView");
  await client.screen("NameEditView");
  expect([...shown]).toEqual([]);
  await client.close("NameEditView");
  expect([...shown]).toEqual(["club"]);
});

// A covering window and a change of tab are different ways to hide the button, and both must bring
// it back afterwards. Closing the settings must leave none behind, since the platform draws it
// outside the game's own windows.
test("the settings' button for the game club is hidden while another window or tab covers its place", async () => {
  await client.goHome();
  await client.open("SettingView");
  expect([...shown]).toEqual(["club"]);
  await client.tap("GameSettingView", "sheet.btn_edit");
  await client.screen("NameEditView");
  expect([...shown]).toEqual([]);
  await client.close("NameEditView");
  expect([...shown]).toEqual(["club"]);
  await client.tap("SettingView", "tabBar.1");
  expect([...shown]).toEqual([]);
  await client.tap("SettingView", "tabBar.0");
  expect([...shown]).toEqual(["club"]);
  await client.close("SettingView");
  expect([...shown]).toEqual([]);
});

test("in a wide window, the platform's button lies exactly over the game's", async () => {
  const { stage } = UIRoot.instance;
  // Registered before the size changes, so the later tests get the usual size back even if this
  // one fails.
  onTestFinished(() => stage.fit(720, 1280));
  stage.fit(1600, 900);
  await client.open("GameSettingView");
  const { btn_gameClub } = (await client.screen("GameSettingView")).ui.sheet.ui;
  const { x, y } = btn_gameClub.localToGlobal();
  const pixelsPerUnit = 900 / 1280;
  // The 1280 units of height fill 900 pixels, so one unit is 0.703125 pixels. The 720 units of
  // width are centred in the window: x = 360 lies at 800 pixels, and x = 460 at 800 + 70.3.
  expect(club.place!.left).toBeCloseTo(800 + (x - 360) * pixelsPerUnit);
  expect(club.place!.top).toBeCloseTo(y * pixelsPerUnit);
  expect(club.place!.width).toBeCloseTo(btn_gameClub.width * pixelsPerUnit);
});

test("the settings open although the platform makes no button", async () => {
  const { createGameClubButton } = app;
  // The original function is put back even if the test fails, as `app` is shared.
  onTestFinished(() => void Object.assign(app, { createGameClubButton }));
  app.createGameClubButton = () => {
    throw new Error("on purpose");
  };
  // The error must be announced before the settings open, because it is raised while they do.
  client.expectError("on purpose");
  await client.goHome();
  await client.open("SettingView");
  expect(client.isSeen("GameSettingView", "sheet.btn_edit")).toBe(true);
});
