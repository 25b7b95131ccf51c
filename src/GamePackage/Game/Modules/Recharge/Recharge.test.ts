/*
 * These tests drive one simulated client through purchases and check what the player sees, pays
 * and receives. A test usually sets up the shop's circumstances, starts a purchase by a tap or on
 * `RechargeModel`, then waits for texts, balances or counts to change. With `__SDK_LOGIN__` off, a
 * payment becomes a test command; with it on, orders go to a fake SDK and the test itself confirms
 * them. The client's player carries over from test to test, so the order of tests matters unless
 * one starts with `enterNew`.
 */
import { afterEach, beforeEach, describe, expect, onTestFinished, test, vi } from "vitest";
import { ActivityType, Alert, ItemConfiger, ModelManager, MoneyType, MoneyUtil } from "#game";
import { LoginUtil, SDKUtil } from "#login";
import { NetWork, PHPUtil } from "#net";
import { BOX_CODE } from "../../../../../sandbox/features/Bag/boxFormat";
import { ITEM_CODE } from "../../../../../sandbox/features/Bag/itemRows";
import { DAY, playing } from "../../../../../tests/client";
import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";
import { sdks } from "../../../../LoginPackage/Utils/fakeSdks";
import { globals } from "../../../../main/globals";
import { settings } from "../../../../settings";

const client = playing("oneHour");
// Spies are taken back before the client returns home. What `set` has changed is still in force at
// that moment, because vitest runs `onTestFinished` callbacks after the `afterEach` hooks.
afterEach(async () => {
  vi.restoreAllMocks();
  await client.goHome();
});

const { ResidentGift, WeekGift } = ActivityType;
const giftOf = (type: ActivityType, id: number) => ModelManager.GiftModel.getGiftConfigs([id], [type])[0];
const timesOf = (type: ActivityType, id: number) => ModelManager.GiftModel.timesBought(type, id);
/**
 * The path through the nested lists of the shop to its first pack of diamonds, the one for six
 * yuan.
 */
const FIRST_TIER = "rechargeList.0.rechargeList.0.rechargeList.0";

/**
 * Changes properties for the current test only. Just the named keys are remembered, and shallowly,
 * so a later change inside a nested object isn't undone. A key that was absent comes back as
 * `undefined`. It has to be called while a test runs, because `onTestFinished` needs one.
 */
function set<Thing extends object>(thing: Thing, changes: Partial<Thing>) {
  const before = Object.fromEntries(Object.keys(changes).map((key) => [key, Reflect.get(thing, key)]));
  Object.assign(thing, changes);
  onTestFinished(() => void Object.assign(thing, before));
}

const goAbroad = () => set(settings, { overseasAgents: [globals.__AGENT_CODE__] });

/**
 * Waits for an alert to appear and finds it by the start of its name. `OnSaleAlertView` doesn't
 * match this prefix, so tests tap that window directly.
 */
async function answerAlert(button: string) {
  await client.tap(
    await client.until(() => client.visibleViews().find((name) => name.startsWith("AlertView"))),
    button,
  );
}

/**
 * Returns after a fixed pause, whether or not the purchase is through: a confirmation may be open
 * or an order under way by then. Callers check or answer that themselves. A `maxBuy` above 1 lets
 * the player choose a number first.
 */
async function buy(type: ActivityType, id: number, maxBuy = 1) {
  const gift = giftOf(type, id);
  ModelManager.RechargeModel.buy(gift, maxBuy, gift.reward);
  await client.wait(0.6);
}

// Each row expects the text shown for six yuan, the sum really paid, and which of the two
// arguments of `getPrice(6, 2)` applies. The arguments differ so that the result tells them apart.
test.each([
  ["at home", () => {}, ["6元", 6, 6]],
  ["abroad", goAbroad, ["$0.99", 0.99, 6]],
  ["in a sale", () => set(globals, { __IS_ONSCALE__: true }), ["6金券", 6, 2]],
  [
    "in a sale with a rate",
    () => {
      // The rate affects only the display: six yuan are shown as 6 / 10 = 0.6, with yuan as the
      // unit instead of coupons, while the sum paid remains 6.
      set(globals, { __IS_ONSCALE__: true });
      vi.spyOn(LoginUtil, "getScaleRate").mockReturnValue(10);
    },
    ["0.6元", 6, 2],
  ],
  [
    "in the BT edition, even abroad",
    () => {
      // Both settings are in force at once, to show that the edition outweighs the overseas agent:
      // the price stays in yuan.
      goAbroad();
      vi.spyOn(LoginUtil, "getBTVersion").mockReturnValue(1);
    },
    ["6元", 6, 2],
  ],
  [
    "in a sale while the store reviews",
    () => {
      // The sale is switched on but must have no effect during the review, so the expected values
      // equal those at home.
      set(globals, { __IS_ONSCALE__: true });
      vi.spyOn(SDKUtil, "isIosReview").mockReturnValue(true);
    },
    ["6元", 6, 6],
  ],
])("a price of six yuan is shown and paid as expected, %s", (_case, prepare, shownPaidAndApplying) => {
  prepare();
  const paid = ModelManager.RechargeModel.getRealPrice(false, 6);
  expect([MoneyUtil.getMoneyNumByBlue(6), paid, MoneyUtil.getPrice(6, 2)]).toEqual(shownPaidAndApplying);
});

describe("purchases in a build without a platform", () => {
  test("the first purchase at each price gives double diamonds, and the shop says so only until then", async () => {
    const before = client.money("Diamond");
    await client.open("SummonMainView", { page: "ShopView" });
    expect(client.text("ShopView", FIRST_TIER)).toMatch(/\+120[\s\S]*首充双倍/);
    // The first purchase brings 2 × 60 = 120 diamonds and the second a plain 60, which makes 180.
    // The balance must match exactly, so a payment delivered twice would let the wait run out.
    for (const total of [120, 180]) {
      await client.tap("ShopView", FIRST_TIER);
      await client.until(() => client.money("Diamond") === before + total);
      expect(client.text()).toContain("充值成功");
    }
    expect(client.text("ShopView", FIRST_TIER)).not.toContain("首充双倍");
    await client.comeBack(DAY);
    const { RechargeModel, PlayerModel } = ModelManager;
    // After a day the daily sum is back at 0, while the total of 2 × 6 = 12 yuan and the count of
    // two purchases at this price remain.
    expect([
      RechargeModel.getTotalChargeMoney(),
      RechargeModel.getDailyTotalChargeMoney(),
      PlayerModel.getRechargeTimes(6),
    ]).toEqual([12, 0, 2]);
  });

  test("a double tap on a pack of diamonds buys it once", async () => {
    const before = client.money("Diamond");
    await client.open("SummonMainView", { page: "ShopView" });
    client.tapsTwice = true;
    await client.tap("ShopView", FIRST_TIER);
    client.tapsTwice = false;
    // A fixed pause instead of a wait for the balance gives a wrong second purchase time to show
    // up.
    await client.wait(1);
    // Plain 60 diamonds, because the test before has used up the double first purchase at this
    // price. Run alone, this test would see another amount.
    expect(client.money("Diamond") - before).toBe(60);
  });

  test("goods for diamonds can be bought in any number that the player can pay for", async () => {
    const [before, feed] = [client.money("Diamond"), "rechargeList.1.rechargeList.0.rechargeList.0"] as const;
    await client.open("SummonMainView", { page: "ShopView", type: ActivityType.MountMaterial });
    await client.tap("ShopView", feed);
    await client.tap("BuyItemView", "btn_add");
    await client.tap("BuyItemView", "btn_ok");
    await client.takeReward();
    // The window starts at one piece and `btn_add` makes it two, hence twice the price.
    expect(client.money("Diamond")).toBe(before - 2 * giftOf(ActivityType.MountMaterial, 4).cost[0].amount);
    await client.command("Bag", 4, MoneyType.Diamond);
    await client.tap("ShopView", feed);
    await client.screen("ItemNotEnoughView");
    expect(client.isSeen("BuyItemView")).toBe(false);
    // The link to the shop also works while the shop is open: it scrolls from the goods to the diamonds.
    const { rechargeList } = (await client.screen("ShopView")).ui;
    // The list must have left the top first. Otherwise the wait for position 0 below would succeed
    // without any scrolling.
    expect(rechargeList.scrollPane?.posY).toBeGreaterThan(0);
    await client.tap("ItemNotEnoughView", "win.list_source.2.btn_go");
    await client.until(() => rechargeList.scrollPane?.posY === 0);
  });

  test("the way to more boxes of gems leads to the stall that sells them for diamonds", async () => {
    await client.open("ItemNotEnoughView", { code: BOX_CODE.gems(1) });
    await client.tap("ItemNotEnoughView", "win.list_source.0.btn_go");
    const { rechargeList } = (await client.screen("ShopView")).ui;
    await client.until(() => Number(rechargeList.scrollPane?.posY) > 0, "the stall", 3);
  });

  test("the way to more coupons leads to the window that sells them", async () => {
    await client.open("ItemNotEnoughView", { code: MoneyType.Coupon });
    await client.tap("ItemNotEnoughView", "win.list_source.0.btn_go");
    await client.screen("OnSaleRechargeView");
  });

  test("a tap on locked goods says when they will be unlocked", async () => {
    await client.open("SummonMainView", { page: "ShopView", type: ActivityType.FairyStone });
    await client.tap("ShopView", "rechargeList.2.rechargeList.0.rechargeList.2");
    await client.until(() => /通关\S+5级符石箱/.test(client.text()));
    expect([client.isSeen("BuyItemView"), client.isSeen("ItemNotEnoughView")]).toEqual([false, false]);
  });

  test("a changed price is paid only after the player confirms it, and a refused payment doesn't count as success", async () => {
    // A copy with an outdated price, as a client would hold after the configuration has changed.
    // The configuration itself still says 6.
    const stale = { ...giftOf(ResidentGift, 11), price: 3 };
    // Refusing has to come first: after a confirmed purchase the count would be 1 and could no
    // longer show that "no" buys nothing.
    for (const [answer, times] of [
      ["noBtn", 0],
      ["yesBtn", 1],
    ] as const) {
      ModelManager.RechargeModel.buy(stale);
      await client.until(() => client.text().includes("商品价格已经修改成6元"));
      await answerAlert(answer);
      await client.wait(0.5);
      expect(timesOf(ResidentGift, 11)).toBe(times);
    }
    await client.takeReward();
    // The server refuses this sum for plain diamonds. `simulatePayment` must then show its failure
    // text and not the one for success.
    ModelManager.RechargeModel.doPay(7, "元宝", [], 0);
    await client.until(() => client.text().includes("模拟充值失败"));
  });
});

describe("purchases through a platform", () => {
  /** Simulates its SDK. */
  function platform() {
    const sdkCalls = sdks.page();
    set(globals, { __SDK_LOGIN__: true });
    // The result is computed anew at each call, so tests have to call it again to see orders that
    // came later. Other SDK calls are left out.
    return () => sdkCalls.flatMap(([call, order]) => (call === "pay" ? [order as { gamecno: string }] : []));
  }
  const lastOrder = () => client.sandbox.calls.findLast(({ action }) => action === "mvOrder");
  // Resets the time as well as the list. With only the list gone, a request made within the last
  // minute would keep the model from asking again. The value -1 means that it has never asked.
  const forgetList = () => Object.assign(ModelManager.RechargeModel, { chargeList: null, lastGetTime: -1 });

  test("an order identifies its offer in ten fields, and is delivered once even if confirmed several times", async () => {
    const orders = platform();
    const before = client.money("Diamond");
    const paidBefore = ModelManager.RechargeModel.getDailyTotalChargeMoney();
    // The names contain "_" on purpose. As this character separates the fields of the order text,
    // it must be replaced within names, here by "-", or the server would count more than ten
    // fields.
    ModelManager.RechargeModel.buy({ ...giftOf(ResidentGift, 21), name: "a_b", showName1: "c_d" });
    const [order] = await client.until(() => orders().length > 0 && orders());
    expect(lastOrder()?.params).toMatchObject({
      product_id: "gift6",
      money_num: "6",
      order_expand: "0_3_21_a-b_6_c-d_0_0_0_0",
    });
    // A gift is ordered with 0 diamonds, as `payHandler` passes its `gold` only for plain
    // recharges. Nothing is delivered yet, because the platform hasn't confirmed the payment.
    expect([order, client.money("Diamond")]).toEqual([
      expect.objectContaining({ price: "6", productNum: "0" }),
      before,
    ]);
    await client.sandbox.platformPaid(order.gamecno);
    await client.sandbox.platformPaid(order.gamecno);
    await client.takeReward();
    expect([client.money("Diamond"), ModelManager.RechargeModel.getDailyTotalChargeMoney()]).toEqual([
      before + 60,
      paidBefore + 6,
    ]);
  });

  test("orders paid while the player or the server is offline are delivered once; a second order for a single gift is refunded in diamonds by mail", async () => {
    const orders = platform();
    for (const _twice of [1, 2]) {
      // `SDKUtil` refuses another payment for the same product for some seconds, so the second
      // order would not come about without this pause.
      await client.wait(6);
      await buy(ResidentGift, 1011);
    }
    globals.__SDK_LOGIN__ = false;
    await client.goToLogin();
    const [first, second] = orders();
    await client.sandbox.platformPaid(first.gamecno);
    await client.restartServers();
    // The first order is confirmed a second time, now after the restart, and the second for the
    // first time. The count of 1 below shows that neither delivers the gift again.
    for (const { gamecno } of [first, second]) await client.sandbox.platformPaid(gamecno);
    await client.enter();
    expect(timesOf(ResidentGift, 1011)).toBe(1);
    await client.open("EmailView");
    expect(client.text("EmailView")).toMatch(/订单补偿[\s\S]*订单到账/);
  });

  test.each([
    ["has seen", () => {}, false],
    ["has seen after a reconnect", () => client.sandbox.game.disconnectAll(), false],
    ["has missed, because the connection was just lost,", () => client.sandbox.game.freeze(), true],
  ])("only a missed delivery is confirmed by mail: one that the player %s", async (_case, cut, isMissed) => {
    // A new player starts with an empty count for this gift and without mails from the tests
    // before.
    await client.enterNew("oneHour");
    const orders = platform();
    await buy(ResidentGift, 11);
    // The connection is cut between the order and its confirmation, so the delivery meets it in
    // just this state.
    cut();
    await client.sandbox.platformPaid(orders()[0].gamecno);
    if (!isMissed) await client.takeReward();
    await client.wait(3);
    globals.__SDK_LOGIN__ = false;
    await client.comeBack();
    expect(timesOf(ResidentGift, 11)).toBe(1);
    await client.open("EmailView");
    expect(client.text("EmailView").includes("订单到账")).toBe(isMissed);
  });

  // Product, sum and order text contradict each other in each row. The text "0_3_12" names offer
  // 12 of recharge type 3, and an empty text stands for diamonds.
  test.each([
    ["a product", "gift7", 7, "0_3_12"],
    ["a sum", "gift30", 1, "0_3_12"],
    ["a cheaper product for its offer", "gift6", 6, "0_3_12"],
    ["a gift's product for diamonds", "gift6", 6, ""],
  ])("the backend refuses a manipulated order: %s", async (_case, product, sum, expand) => {
    const orders = platform();
    await client.wait(6);
    // Goes past `payHandler`, which picks the product by price and kind itself and so wouldn't
    // send such combinations. The check under test is the backend's.
    SDKUtil.pay(product, 0, "礼包", sum, expand, sum);
    await client.wait(1);
    expect([lastOrder()?.code, orders()]).toEqual([1003, []]);
  });

  test("abroad, diamonds are ordered at the dollar price shown", async () => {
    const orders = platform();
    goAbroad();
    // A list loaded before the change holds prices in yuan. `payHandler` looks for a product whose
    // `money` equals 0.99 and would find none in it.
    forgetList();
    await client.open("SummonMainView", { page: "ShopView" });
    expect(client.text("ShopView", FIRST_TIER)).toContain("$0.99");
    await client.tap("ShopView", FIRST_TIER);
    await client.until(() => orders().length > 0);
    expect(lastOrder()?.params).toMatchObject({
      product_id: "diamonds6",
      money_num: "0.99",
      product_num: "60",
    });
    // The list has `diamonds6` with a `money` of 0.99, so the store's "1.09" is filed under 0.99.
    // Six yuan become 0.99 dollars, and that key now yields the store's price.
    ModelManager.RechargeModel.setProductPriceDict('{"diamonds6":"1.09"}');
    expect(MoneyUtil.getMoneyNumByBlue(6)).toBe("$1.09");
  });

  test("without the product list the shop still opens, and a payment shows an error", async () => {
    await client.comeBack();
    platform();
    const requests = vi
      .spyOn(PHPUtil, "getRechargeInfo")
      .mockImplementation(({ onFailed }) => onFailed?.({ code: -1 }));
    forgetList();
    await client.open("SummonMainView", { page: "ShopView" });
    await client.tap("ShopView", FIRST_TIER);
    expect([client.text().includes("没有扣款，请稍后再试"), requests.mock.calls.length]).toEqual([true, 2]);
    requests.mockRestore();
    await client.tap("ShopView", FIRST_TIER);
    expect(await client.until(() => ModelManager.RechargeModel.chargeList)).not.toEqual([]);
  });

  test("a payment started before the product list is loaded waits for it", async () => {
    const orders = platform();
    const heldRequests: (() => void)[] = [];
    // Taken before the spy replaces it. A call through `PHPUtil` inside the fake would only be
    // held back again.
    const { getRechargeInfo } = PHPUtil;
    vi.spyOn(PHPUtil, "getRechargeInfo").mockImplementation(
      (handlers) => void heldRequests.push(() => getRechargeInfo(handlers)),
    );
    forgetList();
    ModelManager.RechargeModel.getChargeList();
    await buy(ResidentGift, 1021);
    expect([orders(), client.text().includes("若无法充值该档位")]).toEqual([[], false]);
    // Only the request that was already under way is let through. The payment must have joined its
    // waiting callbacks, since nothing else would release it.
    heldRequests[0]();
    await client.until(() => orders().length > 0);
  });

  test("no payment starts if the player has logged out before the order was created", async () => {
    const sdkCalls = sdks.page();
    set(globals, { __SDK_LOGIN__: true });
    // The slow reply leaves time to log out after the backend has received the order but before
    // the client hears of it.
    client.sandbox.game.faults.set({ slow: 2000 }, 4000);
    ModelManager.RechargeModel.buy(giftOf(ResidentGift, 11));
    await client.until(() => client.sandbox.calls.at(-1)?.action === "mvOrder", "the order");
    await client.goToLogin();
    await client.wait(4);
    expect(sdkCalls.filter(([call]) => call === "pay")).toEqual([]);
    // The test leaves the client at the login, so a player has to enter again for the tests that
    // follow.
    await client.enterNew("oneHour");
  });

  test("over the operator's spending limit, a player without coins on the platform sees the operator's note and pays nothing", async () => {
    const pays = vi.spyOn(ModelManager.RechargeModel, "payHandler").mockReturnValue();
    const setting = { officialAccountPaySwitch: 1, officialAccountPayContent: "请到公众号" };
    // The object stays shared with `setting`, so the limit added to it further down takes effect
    // without another `set`.
    set(LoadingConfig, { publicSetting: setting });
    ModelManager.RechargeModel.doPay(6, "元宝", [], 0);
    await client.command("Recharge", 0, 6);
    // Until here the default limit of 1000 applied and the first payment went through. A total of
    // 6 now reaches the limit, since `doPay` compares with `>=`.
    Object.assign(setting, { officialAccountTotalPayNum: 6 });
    // Each tap requests the player's coins, because only the reply tells whether the payment is refused.
    for (const _tap of [1, 2]) ModelManager.RechargeModel.doPay(6, "元宝", [], 0);
    const checks = () => client.sandbox.calls.filter(({ action }) => action === "getCoinInfo");
    await client.until(() => checks().length === 2);
    await client.until(() => client.text().includes("请到公众号"));
    // The one call comes from the payment before the limit was lowered. The two later ones ended
    // at the operator's note.
    expect(pays).toHaveBeenCalledTimes(1);
    Alert.closeAll();
  });
});

describe("on a slow connection, two taps buy an offer once", () => {
  async function tapTwice(view: "LimitGiftView" | "ShopView", path: string) {
    // The delay keeps the first tap unanswered while the second one arrives. It ends only after
    // both replies had time to come, as the client is shared.
    client.sandbox.game.faults.set({ slow: 300 });
    for (const _tap of [1, 2]) await client.tap(view, path);
    await client.wait(1.5);
    client.sandbox.game.faults.set({ slow: 0 });
    await client.takeReward();
  }

  test.each([
    ["for diamonds", 702, 1, "btn_buy"],
    ["for money", 703, 2, "btn_rmb"],
  ])("a daily gift %s", async (_case, id, place, button) => {
    await client.open("SummonMainView", { page: "LimitGiftView" });
    await client.give("Diamond", 500);
    // Gifts stand two in a row: place 1 is row 0, column 1, and place 2 is row 1, column 0.
    const [row, column] = [Math.floor(place / 2), place % 2];
    await tapTwice("LimitGiftView", `shopList.0.list_gift.${row}.list_giftRow.${column}.${button}`);
    expect(timesOf(ActivityType.DailyGift, id)).toBe(1);
  });
});

test("a purchase lost with the connection is reported, costs nothing and can be repeated", async () => {
  await client.give("Coupon", 6);
  // The connection freezes once, before the first round. That round must report that nothing was
  // charged and leave the 6 coupons; the second repeats the purchase on the recovered connection
  // and spends them.
  client.sandbox.game.freeze();
  for (const [left, message] of [
    [6, "没有扣款"],
    [0, "恭喜获得"],
  ] as const) {
    await buy(ResidentGift, 1021);
    await client.tap("OnSaleAlertView", "yesBtn");
    await client.until(() => client.text().includes(message), message, 60);
    expect(client.money("Coupon")).toBe(left);
  }
  await client.takeReward();
});

test.each([
  [
    "with vouchers",
    async () => {
      await client.give(ITEM_CODE.voucher, 18);
      await buy(WeekGift, 513);
      return "InnerPayView" as const;
    },
  ],
  [
    "at a stall of the shop",
    async () => {
      await client.open("SummonMainView", { page: "ShopView", type: ActivityType.MountMaterial });
      await client.tap("ShopView", "rechargeList.1.rechargeList.0.rechargeList.0");
      return "BuyItemView" as const;
    },
  ],
])("a lost purchase %s is reported too", async (_case, choose) => {
  await client.enterNew("oneHour");
  const question = await choose();
  await client.screen(question);
  // Freezing only once the question is on screen makes sure that the purchase itself is lost, not
  // the loading of its window.
  client.sandbox.game.freeze();
  await client.tap(question, "btn_ok");
  await client.until(() => client.text().includes("没有扣款"), "the message that nothing was charged", 40);
});

describe("paying with vouchers, silver notes or coupons", () => {
  // The player holds one more than the price, 300 for 299 and 19 for 18. One left over proves that
  // exactly the named number was taken.
  test.each([
    ["silver notes", ITEM_CODE.silverNote, 300, "299张银票", 512],
    ["vouchers", ITEM_CODE.voucher, 19, "18张代金券", 513],
  ])("the confirmation names the number of %s it costs", async (_case, code, held, question, id) => {
    await client.give(code, held);
    await buy(WeekGift, id);
    expect(client.text("InnerPayView")).toContain(question);
    expect(client.find("InnerPayView", "icon").url).toBe(ItemConfiger.getItemIconByCode(code, 3, true));
    await client.tap("InnerPayView", "btn_ok");
    await client.takeReward();
    expect([client.ownedAmount(code), timesOf(WeekGift, id)]).toEqual([1, 1]);
  });

  test("a player who wants to keep the vouchers can pay with money", async () => {
    const { DailyGift } = ActivityType;
    await client.setAmount(ITEM_CODE.voucher, 18);
    await buy(DailyGift, 704);
    await client.tap("InnerPayView", "btn_go");
    await client.takeReward();
    expect([client.ownedAmount(ITEM_CODE.voucher), timesOf(DailyGift, 704)]).toEqual([18, 1]);
    // The player is kept for later tests, where leftover vouchers would bring up the voucher
    // question again.
    await client.setAmount(ITEM_CODE.voucher, 0);
  });

  test("during a sale a player without coupons is sent to the coupon shop; only confirming hides the question for a day", async () => {
    set(globals, { __IS_ONSCALE__: true });
    await buy(WeekGift, 514);
    await answerAlert("yesBtn");
    await client.tap("OnSaleRechargeView", "list_gift.0.list_giftRow.2.btn_rmb");
    await client.takeReward();
    await client.goHome();
    // The box is ticked both times. The question must come back after "no", or the second round
    // would find no window to answer; after "yes" the next purchase goes through without it.
    for (const answer of ["noBtn", "yesBtn"] as const) {
      await buy(WeekGift, 514);
      expect(client.text("OnSaleAlertView")).toContain(`购买${giftOf(WeekGift, 514).name}`);
      await client.tap("OnSaleAlertView", "checkBox");
      await client.tap("OnSaleAlertView", answer);
    }
    await client.takeReward();
    await buy(WeekGift, 514);
    await client.takeReward();
    // The pack from the coupon shop brought 68, and the gift was bought twice for 18, which leaves
    // 32.
    expect(client.money("Coupon")).toBe(68 - 2 * 18);
    await client.skip(DAY);
    // A day later the question must be back: the tap on its "no" fails if the window is missing.
    await buy(WeekGift, 511);
    await client.tap("OnSaleAlertView", "noBtn");
  });

  test("choosing more than the player's coupons can pay for sends no request and offers the coupon shop", async () => {
    await client.setAmount("Coupon", 32);
    // Records the names of the requests while still sending them, so the test can show that the
    // purchase never left the client.
    const sent = vi.spyOn(NetWork, "send");
    await buy(WeekGift, 511, 2);
    await client.tap("OnSaleBuyItemView", "btn_add");
    await client.tap("OnSaleBuyItemView", "btn_ok");
    await client.until(() => client.text().includes("请先购买代金券"));
    expect(sent.mock.calls.map(([name]) => name)).not.toContain("Activity_OneSalePurchaseGift");
    Alert.closeAll();
  });

  // At a price of 10, 32 coupons pay for three pieces, fewer than the configured 5. With
  // `notLimit` the 5 can be chosen all the same, yet the maximum button stops at 3. A price of 0
  // puts no bound on the number, so the configured 4 remains.
  test.each([
    [{ maxConfigBuyNum: 5 }, 10, [3, 3]],
    [{ maxConfigBuyNum: 5, notLimit: true }, 10, [5, 3]],
    [{ maxConfigBuyNum: 5, buyItemTimes: 5 }, 1, [1, 1]],
    [{ maxConfigBuyNum: 4 }, 0, [4, 4]],
  ])(
    "with 32 coupons, %o and a price of %i: the highest count that can be chosen, and that of the maximum button",
    async (limits, amount, counts) => {
      await client.setAmount("Coupon", 32);
      const costItem = { type: 2, code: MoneyType.Coupon, amount };
      await client.open("OnSaleBuyItemView", {
        ...limits,
        costItem,
        showMax: true,
        isNormalMax: true,
        buyFun() {},
      });
      // Read before the maximum button is tapped, because the button changes this same text.
      const highest = client.text("OnSaleBuyItemView", "txt_num");
      await client.tap("OnSaleBuyItemView", "btn_max");
      expect([highest, client.text("OnSaleBuyItemView", "txt_num")]).toEqual(
        counts.map((count) => `数量:${count}`),
      );
    },
  );
});

describe("two gifts tapped in quick succession on a slow connection", () => {
  const slow = (milliseconds: number) => client.sandbox.game.faults.set({ slow: milliseconds });
  // Taps the two gifts in order, with an optional step after each tap. Inside, the parameter hides
  // vitest's hook of the same name.
  const tapBoth = async (afterEach?: () => Promise<unknown>) => {
    for (const row of [0, 1]) {
      await client.tap("GiftView", `giftList.${row}.btn_buy`);
      await afterEach?.();
    }
  };
  // In the order of the rows that `tapBoth` taps, so the first count belongs to row 0.
  const bought = () => [1000, 11].map((id) => timesOf(ResidentGift, id));

  beforeEach(async () => {
    await client.enterNew("oneHour");
    onTestFinished(() => slow(0));
  });

  test("with coupons, both gifts are bought if each is confirmed", async () => {
    // Seven coupons are just the two prices together. None left and one of each bought shows that
    // both were paid once.
    await client.give("Coupon", 7);
    await client.open("SummonMainView", { page: "GiftView" });
    slow(1000);
    await tapBoth(() => client.tap("OnSaleAlertView", "yesBtn"));
    await client.wait(5);
    expect([client.money("Coupon"), ...bought()]).toEqual([0, 1, 1]);
  });

  test("with money, both gifts are bought, and only once if tapped again meanwhile", async () => {
    await client.open("SummonMainView", { page: "LimitGiftView" });
    slow(2000);
    // The second round taps the same two gifts again 2.6 seconds after the first, with replies
    // still delayed. The long wait afterwards lets a wrong repeat arrive before the counts are
    // read.
    for (const _round of [1, 2]) {
      for (const column of [0, 1])
        await client.tap("LimitGiftView", `shopList.0.list_gift.1.list_giftRow.${column}.btn_rmb`);
      await client.wait(2.6);
    }
    await client.wait(8);
    expect([703, 704].map((id) => timesOf(ActivityType.DailyGift, id))).toEqual([1, 1]);
  });

  test("while the voucher question is still loading, the last gift tapped wins", async () => {
    await client.give(ITEM_CODE.voucher, 60);
    await client.open("SummonMainView", { page: "GiftView" });
    slow(1000);
    // No step between the taps: the second gift is chosen before the question for the first has
    // loaded. A single window must come up, and confirming it buys only the gift of the second
    // row.
    await tapBoth();
    await client.screen("InnerPayView");
    slow(0);
    await client.tap("InnerPayView", "btn_ok");
    await client.takeReward();
    expect(bought()).toEqual([0, 1]);
  });
});
