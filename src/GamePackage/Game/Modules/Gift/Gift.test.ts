/*
 * Tests the gift offers by playing through a driven client: chains of gifts for chapters, limited
 * and daily gifts, ad-free purchases and surprise gifts. All tests share one client, and after
 * each of them the mocks and the sale flag are reset and the client goes back to the home screen.
 * Most tests trigger an offer, tap through the windows, and compare the player's money, the red
 * dots and the visible text with what is expected.
 */
import { afterEach, expect, test, vi } from "vitest";
import { Dispatcher } from "#core";
import {
  ActivityType,
  DynamicConfigData,
  GameResType,
  ModelManager,
  MoneyType,
  PrivilegeCardType,
  RedManager,
} from "#game";
import { SDKUtil } from "#login";
import { DAY, HOUR, playing } from "../../../../../tests/client";
import { globals } from "../../../../main/globals";
import { buyWithCoupons, reportChapterWin } from "../Recharge/testing";

const client = playing("oneHour");
client.showsAnnouncements = true;
// The mocks and the sale flag are shared by the whole process, so they would otherwise reach into
// the tests that follow.
afterEach(async () => {
  vi.restoreAllMocks();
  globals.__IS_ONSCALE__ = false;
  await client.goHome();
});

/**
 * Turns any falsy result into undefined, so that a missing gift can be read with ?. and compared.
 */
const chain = (mark: number) => ModelManager.GiftModel.getGiftItem(mark) || undefined;

test("new gifts light a red dot until their page is opened, and are marked as new for a day", async () => {
  await client.wait(0.5);
  await client.comeBack();
  await client.wait(0.5);
  expect(RedManager.getTips("V_ACTIVITY_6")).toBe(true);
  await client.open("SummonMainView", { page: "GiftView" });
  // Opening the page puts out the dot but leaves the mark, so the two are checked together.
  expect([RedManager.getTips("V_ACTIVITY_6"), chain(1)?.isNew]).toEqual([false, 1]);
  await client.skip(DAY);
  expect(client.text("GiftView")).not.toContain("今日上新");
});

test("a chapter offers its chain of gifts step by step; when all are sold out, the last gift stays listed, without mark or red dot", async () => {
  ModelManager.GiftModel.checkGiftPanelView(31);
  for (const step of ["初阶", "中阶", "高阶"]) {
    // The next step is offered only after the reward of the one before was taken, so each round
    // waits for the window again.
    await client.until(() => client.isSeen("GiftPanelView", "shopItem"));
    expect(client.text("GiftPanelView")).toContain(`法术礼包·${step}`);
    await client.tap("GiftPanelView", "shopItem.btn_buy");
    await client.takeReward();
  }
  expect(client.isSeen("GiftPanelView")).toBe(false);
  // Another chapter must not bring the window back once the chain is sold out.
  ModelManager.GiftModel.checkGiftPanelView(51);
  await client.wait(0.5);
  expect(client.isSeen("GiftPanelView")).toBe(false);
  await client.comeBack();
  await client.wait(0.5);
  // The chain still returns its last gift, the one with id 13, instead of nothing.
  expect([RedManager.getTips("V_ACTIVITY_6"), chain(1)]).toEqual([
    false,
    expect.objectContaining({ id: 13, isNew: 0 }),
  ]);
  const page =
    (await client.open("SummonMainView", { page: "GiftView" })) && (await client.screen("GiftView"));
  expect(page.ui.giftList.getRows().at(-1)?.pageOf("isLock")).toBe("soldOut");
});

// Chapter 83 stands for chapters without an offer: no window with a gift or card may be visible.
test.each([
  [26, "GiftPanelView"],
  [83, undefined],
  [132, "FightCardView"],
  [201, "LianQiCardView"],
])("chapter %i offers %s", async (chapter, view) => {
  ModelManager.GiftModel.checkGiftPanelView(chapter);
  await client.wait(0.5);
  // The filter ignores unrelated windows. Comparing the whole list also fails if a second offer
  // shows beside the expected one.
  expect(client.visibleViews().filter((name) => /Gift|Card/.test(name))).toEqual(view ? [view] : []);
});

test("gifts offered for a chapter that was won while a window was open appear on the home screen", async () => {
  await client.open("BagView");
  // Both wins are reported while the bag covers the home screen, so the offers have to wait.
  for (const chapter of [26, 27]) ModelManager.GiftModel.checkGiftPanelView(chapter);
  await client.wait(0.5);
  expect(client.isSeen("GiftPanelView")).toBe(false);
  await client.close("BagView");
  // Asking for the window's screen is the check here; no expect follows.
  await client.screen("GiftPanelView");
});

test("a player who is short of an item sees the gifts that contain it, and can get them there", async () => {
  const before = client.money("Talent");
  await client.stopFighting();
  // The shortage is exactly what the free gift contains. With 100 at the start, 130 are needed,
  // and the gift's 30 close the gap, which changes the headline below.
  const needed = { type: GameResType.Money, code: MoneyType.Talent, amount: before + 30 };
  await client.open("ItemNotEnoughView", needed);
  const headline = () => client.text("ItemNotEnoughView", "win.txt_headline");
  expect(headline()).toContain("不足");
  const free = "giftPanel.list_gift.0.list_giftRow.0";
  await client.tap("ItemNotEnoughView", `${free}.btn_free`);
  for (const _popup of ["the gift", "its red packet"]) await client.takeReward();
  expect([client.money("Talent") - before, client.text("ItemNotEnoughView", free)]).toEqual([
    30,
    expect.stringContaining("(0/1)"),
  ]);
  expect(headline()).not.toContain("不足");
  // The gift is used up at 0 of 1, so a second tap may only bring the message that it is sold out.
  await client.tap("ItemNotEnoughView", `${free}.btn_free`);
  expect(client.text()).toContain("已售罄");
  // For gold, the same window has to open without the panel of gifts.
  await client.open("ItemNotEnoughView", { code: MoneyType.Gold });
  expect(client.isSeen("ItemNotEnoughView", "giftPanel")).toBe(false);
  await client.close("ItemNotEnoughView");
});

test("the red dot of the limited gifts is lit while a free one is available, and again the next day", async () => {
  await client.skip(DAY);
  await client.open("SummonMainView", { page: "LimitGiftView" });
  // The daily gift contains a red packet, which opens by itself and shows a second popup.
  for (const [panel, popups] of [
    [0, 2],
    [1, 1],
  ] as const) {
    // Checked before each claim: after the first one the dot must still be lit, because the other
    // panel has a free gift left.
    expect(RedManager.getTips("V_GIFT_WEEK")).toBe(true);
    await client.tap("LimitGiftView", `shopList.${panel}.list_gift.0.list_giftRow.0.btn_free`);
    for (let popup = 0; popup < popups; popup++) await client.takeReward();
  }
  expect(RedManager.getTips("V_GIFT_WEEK")).toBe(false);
  await client.skip(DAY);
  expect([RedManager.getTips("V_GIFT_WEEK"), client.text("LimitGiftView", "shopList.0")]).toEqual([
    true,
    expect.stringContaining("茶(1/1)"),
  ]);
  // The page with offers marks the weekly gifts too.
  expect(RedManager.getTips(`V_ACTIVITY_${ActivityType.WeekGift}`)).toBe(true);
});

test("the free daily pack can be claimed once, a paid one bought once, and both again the next day", async () => {
  const before = client.money("Diamond");
  await client.open("DayGiftView");
  // The first path claims the free pack, the second buys the paid one.
  for (const path of ["com_free.itemCell", "list_gift.0.btn_buy"] as const) {
    await client.tap("DayGiftView", path);
    await client.takeReward();
  }
  await client.tap("DayGiftView", "com_free.itemCell");
  // A function, because the same two values are read again after the day has passed.
  const state = () => [
    RedManager.getTips("V_ACTIVITY_24"),
    client.isSeen("DayGiftView", "list_gift.0.btn_buy"),
  ];
  // The 30 diamonds are counted after all three taps, so the repeated tap on the free pack must
  // have added nothing. The paid pack no longer has its button.
  expect([client.money("Diamond") - before, client.text().includes("奖励已领取"), ...state()]).toEqual([
    30,
    true,
    false,
    false,
  ]);
  await client.skip(DAY);
  expect(state()).toEqual([true, true]);
});

test("the merchant on the page with offers gives the free daily pack too, without opening its window", async () => {
  // A new day makes the free pack available, whatever was claimed before.
  await client.skip(DAY);
  const before = client.money("Diamond");
  await client.open("ActivityEnterView");
  await client.tap("RechargeActMainView", "list_info.0.desk.btn_claim");
  await client.takeReward();
  expect([
    client.money("Diamond") - before,
    client.text("RechargeActMainView", "list_info.0.desk"),
    client.isSeen("DayGiftView"),
  ]).toEqual([20, expect.stringContaining("奖励已领取"), false]);
});

test("a player with the ad-free card skips videos, also if the server says that the older ad-free gift isn't owned", async () => {
  await buyWithCoupons(client, ActivityType.Privilege, PrivilegeCardType.k_Ad);
  // Sent by hand in place of a message from the server. Taking isBuy alone as the answer would
  // switch ingoreAd off although the card is owned.
  Dispatcher.dispatchEvent("Activity_UpdateData", {
    type: ActivityType.IngoreAdGift,
    ingoreAdGift: { isBuy: false },
  });
  expect(SDKUtil.ingoreAd).toBe(true);
  // This player owns neither the card nor the gift, so the flag must not stay on from the player
  // before.
  await client.enter("everything");
  expect([SDKUtil.ingoreAd, ModelManager.GiftModel.hasBuyIngoreAdGift()]).toEqual([false, false]);
});

/**
 * In this table desc holds the number that triggers the gift: a chapter for most tests here, a
 * tower floor for gift 6.
 */
const surpriseAt = (id: number) => DynamicConfigData.t_SurpriseGift[id].desc;

test("a surprise gift waits for the home screen, pops up once, and disappears when its time is up", async () => {
  await client.enter("everything");
  await client.open("BagView");
  await reportChapterWin(client, surpriseAt(2));
  // Leaves the window time to appear, so that its absence means something.
  await client.wait(1);
  expect(client.isSeen("SurpriseGiftView")).toBe(false);
  await client.close("BagView");
  await client.close("SurpriseGiftView");
  // The same win again must not repeat the popup, while the home screen still shows the entry for
  // the gift.
  await reportChapterWin(client, surpriseAt(2));
  await client.wait(1);
  expect([client.isSeen("SurpriseGiftView"), client.text("MainUIView").includes("惊喜")]).toEqual([
    false,
    true,
  ]);
  await client.comeBack();
  await client.wait(1);
  expect(client.isSeen("SurpriseGiftView")).toBe(false);
  await client.open("SurpriseGiftView");
  await client.skip(12 * HOUR);
  await client.wait(1);
  expect([client.isSeen("SurpriseGiftView"), client.text("MainUIView").includes("惊喜")]).toEqual([
    false,
    false,
  ]);
  // The server has to refuse the expired gift too, not only the client hide it.
  await expect(
    client.request("Activity_QueryGiftPrice", { rechargeType: ActivityType.SurpriseGift, id: 2 }),
  ).rejects.toThrow();
  // One that ends before the player is back on the home screen doesn't pop up.
  await client.open("BagView");
  await reportChapterWin(client, surpriseAt(3));
  // Counts the gifts that wait for the home screen. It goes from 1 to 0 by time alone, as the bag
  // stays open.
  const waiting = () => ModelManager.GiftModel.surpriseAutoOpenData.length;
  expect(waiting()).toBe(1);
  await client.skip(12 * HOUR);
  await client.wait(1);
  expect(waiting()).toBe(0);
});

test("a surprise gift is bought with its button, and the window closes after the last one", async () => {
  await client.enter("everything2");
  const before = client.money("Diamond");
  await reportChapterWin(client, surpriseAt(5));
  await client.tap("SurpriseGiftView", "win.surpriseGiftList.giftList.0.btn_buy");
  await client.takeReward();
  await client.until(() => !client.isSeen("SurpriseGiftView"));
  expect([client.money("Diamond") > before, ModelManager.GiftModel.getSurpriseGiftData()]).toEqual([
    true,
    [],
  ]);
});

test("a surprise gift for a tower floor pops up in the tower", async () => {
  await client.enter("everything3");
  // Moves the player to the floor that triggers gift 6, so that winning it brings the offer.
  await client.command("Tower", surpriseAt(6));
  const [hero] = Object.values(ModelManager.PlayerRoleModel.roleInfo.roleData);
  // The challenge gets a team of one, the first hero the player owns.
  await client.request("Tower_SaveBattleRoles", { battleRoles: { 1: { pos: 1, id: hero.id } } });
  await client.open("PataView");
  await client.request("Tower_EndChallenge", { failed: false, deadRoles: [] });
  // The challenge was ended by a request, without the battle on screen, so the event for a win is
  // sent by hand.
  Dispatcher.dispatchEvent("PataView_updateWin");
  await client.screen("SurpriseGiftView");
  await client.until(() => client.text("SurpriseGiftView").includes(`第${surpriseAt(6)}层`));
});

test("during a sale, one tap buys all surprise gifts with coupons", async () => {
  await client.enter("everything4");
  globals.__IS_ONSCALE__ = true;
  await client.give("Coupon", 50);
  // Two wins, for gifts 3 and 4, so that the single tap has more than one gift to buy.
  for (const chapter of [3, 4].map(surpriseAt)) await reportChapterWin(client, chapter);
  await client.tap("SurpriseGiftView", "win.surpriseGiftList.btn_oneKey");
  await client.tap("OnSaleAlertView", "yesBtn");
  await client.until(() => !client.isSeen("SurpriseGiftView"));
  // Both gifts together cost 48 coupons: 50 were given and 2 are left.
  expect([client.money("Coupon"), ModelManager.GiftModel.getSurpriseGiftData()]).toEqual([2, []]);
});

test("during the iOS app review no gifts are offered, and ad-free and blessing purchases count as owned", async () => {
  // The mock is set while the client is already running, so the methods below have to ask
  // isIosReview at each call and not keep an earlier answer.
  vi.spyOn(SDKUtil, "isIosReview").mockReturnValue(true);
  const { GiftModel, PrivilegeModel } = ModelManager;
  expect([GiftModel.getResidentGiftData(), GiftModel.getOpenShopConfigList(ActivityType.DailyGift)]).toEqual([
    [],
    [],
  ]);
  expect([GiftModel.hasBuyIngoreAdGift(), GiftModel.hasBuyBlessGift()]).toEqual([true, true]);
  expect(PrivilegeModel.openModule(PrivilegeCardType.k_Monthly)).toBe(false);
});
