/*
 * Checks when the packs of the first purchase are offered, when the red dot is lit and how the
 * windows behave. The early tests feed events to the running client and spy on the opening of
 * modules; the later ones play through a won chapter or a purchase and look at the visible
 * windows. The client is shared, so the tests that need a fresh player enter a new one first.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { Dispatcher, ViewManager } from "#core";
import { ActivityType, DynamicConfigData, ModelManager, ModuleId, ModuleUtil, RedManager } from "#game";
import { DAY, playing } from "../../../../../tests/client";
import { withRows } from "../Battle/testing";
import { buyWithCoupons } from "../Recharge/testing";

// Most of these tests raise the events of a won chapter or a purchase themselves. Only the last one wins the chapter.
const client = playing("oneHour");
client.showsAnnouncements = true;
const type = ActivityType.NewFirstRecharge;
const model = () => ModelManager.GiftModel;
/**
 * Both numbers appear in the popup chapter lists: 35 among those of the first purchase, 31 in the
 * list of gift chain 1.
 */
const [OFFERED_AT, CHAIN_AT] = [35, 31];
const WINDOW = ModuleId.FirstRecharge.view;

async function receiveState(newFirstRecharge: Records["NewFirstRecharge"]) {
  Dispatcher.dispatchEvent("Activity_UpdateData", { type, newFirstRecharge });
  await client.wait(0.5);
}

/**
 * Tells whether the callback asks for the first purchase window, without opening it. The calls
 * have to be read before mockRestore, which clears them, and the restore lets later tests open
 * windows for real.
 */
function opensIt(callback: () => void) {
  const open = vi.spyOn(ModuleUtil, "openModule").mockReturnValue(true);
  callback();
  const isOpened = open.mock.calls.some(([module]) => module === ModuleId.FirstRecharge);
  open.mockRestore();
  return isOpened;
}

const atChapter = () => Dispatcher.dispatchEvent("chapter_up", OFFERED_AT);
const atLogin = () => model().checkRecharge();

beforeAll(() => client.stopFighting());

test("the first purchase isn't offered while its activity doesn't run", () => {
  expect([opensIt(atChapter), opensIt(atLogin), model().getFirstRechargeData()]).toEqual([
    false,
    false,
    false,
  ]);
});

test("the first purchase's packs are offered one after the other, after certain chapters and at login, until all are bought", async () => {
  const [gift] = model().giftsOf(ActivityType.ResidentGift);
  // Two packs made from one resident gift, differing only in id, so the order of offers can be
  // told by id alone.
  const packs = { 1: { ...gift, id: 1 }, 2: { ...gift, id: 2 } };
  const { IsPushFirstRechargeGift } = DynamicConfigData.t_const;
  withRows({
    t_const: { IsPushFirstRechargeGift: { ...IsPushFirstRechargeGift, value: 1 } },
    t_ActivityGift: { [type]: { 1: packs } },
  });
  // One millisecond in the past, so the activity is already running when the event arrives.
  const realStartMs = ModelManager.ServerTimeModel.getServerTimeMS() - 1;
  const showContent = JSON.stringify({ moduleOpen: ModuleId.Shop.id });
  Dispatcher.dispatchEvent("Activity_ActivityInfo", {
    addData: [{ id: type, type, realStartMs, realEndMs: realStartMs + 1000 * DAY, showContent }],
  });
  // With nothing bought pack 1 is next, with [1] it is pack 2, and with [1, 2] there is none and
  // neither trigger opens the window.
  for (const buyIds of [[], [1], [1, 2]]) {
    await receiveState({ buyIds });
    const next = model().getFirstRechargeData();
    const isLeft = buyIds.length < 2;
    expect([next ? next.id : false, opensIt(atChapter), opensIt(atLogin)]).toEqual([
      isLeft && buyIds.length + 1,
      isLeft,
      isLeft,
    ]);
  }
});

test("a chapter's own gift is offered after the first purchase window has closed", async () => {
  model().closeFirstRechargeCheckGiftPanel = CHAIN_AT;
  // The check at the start of the second round proves that closing the bag opened nothing. Only
  // after the first purchase window closes is the panel expected.
  for (const closed of ["BagView", ModuleId.FirstRecharge.view]) {
    expect(ViewManager.isShow("GiftPanelView")).toBe(false);
    Dispatcher.dispatchEvent("view_close", closed);
    await client.wait(0.5);
  }
  await client.screen("GiftPanelView");
});

// On day 2 the dot is lit with one reward claimed and dark with two. Day 5 with three claimed
// stays dark because there are no more than three rewards.
test.each([
  [{ isBuy: false, day: 1 }, false],
  [{ isBuy: true, day: 2, dayReward: 1 }, true],
  [{ isBuy: true, day: 2, dayReward: 2 }, false],
  [{ isBuy: true, day: 5, dayReward: 3 }, false],
])("with %o, the red dot of the first purchase is lit: %s", async (state, isLit) => {
  await receiveState(state);
  model().redCheck();
  await client.wait(0.5);
  expect(RedManager.getTips("V_ACTIVITY_19")).toBe(isLit);
});

test.each<[string, (() => Promise<unknown>)?, (() => Promise<unknown>)?]>([
  ["at home"],
  ["behind a window", () => client.open("BagView"), () => client.close("BagView")],
  [
    "during training",
    () => client.tap("MainUIView", "btn_train"),
    () => client.tap("MainUIView", "trainPanel.btn_close"),
  ],
])("the first purchase is offered once when its chapter is won %s", async (_place, begin, end) => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  // The player is put at chapter 34, so that winning it leads to chapter 35, where the offer is
  // due.
  await client.command("Chapters", OFFERED_AT - 1);
  await client.comeBack();
  await begin?.();
  const { monsterFight } = DynamicConfigData.t_Chapter[OFFERED_AT - 1];
  const won = await client.request("Chapter_EndChapter", {
    fightId: monsterFight + 10_000_000,
    result: 1,
    battleTime: 60_000,
    startBattleTime: 0,
  });
  ModelManager.ChapterModel.setProgress(won);
  await client.wait(2);
  // Without a begin step the window must be there already. Otherwise it has to wait until end has
  // closed whatever was in the way.
  expect(client.isSeen(WINDOW)).toBe(!begin);
  await end?.();
  await client.screen(WINDOW);
  await client.wait(1);
  await client.close(WINDOW);
  // Neither waiting nor logging in again may bring the window back once it has been closed.
  await client.wait(3);
  expect(client.visibleViews()).not.toContain(WINDOW);
  await client.comeBack();
  await client.wait(3);
  expect(client.visibleViews()).not.toContain(WINDOW);
});

test("the window with three daily rewards, which only patch scripts open, pays one on the day of the purchase", async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  await client.command("Chapters", OFFERED_AT + 1);
  await client.comeBack();
  await buyWithCoupons(client, type, 1);
  await client.comeBack();
  await client.open("NewFirstRechargeView");
  await client.tap("NewFirstRechargeView", "giftItem.btn_getReward");
  await client.takeReward();
  expect(client.text("NewFirstRechargeView")).not.toContain("购买");
  expect(model().getGiftActivityData(type)).toMatchObject({ isBuy: true, dayReward: 1 });
});
