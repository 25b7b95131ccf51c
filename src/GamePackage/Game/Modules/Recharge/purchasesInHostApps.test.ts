/*
 * Buys a gift in simulated host apps and follows the order from the tap to the delivery. `buyOn`
 * holds the common path: a new player enters, the host is switched, the gift is tapped, and the
 * sandbox then plays the platform that reports the payment. It returns what the host's SDK was
 * asked for, so that the tests can compare this with the gift, the order and the player. The tests
 * differ in how the host is faked and in the names of the SDK's fields.
 */
import { afterEach, expect, onTestFinished, test } from "vitest";
import { Node, publish } from "#engine";
import { ActivityType, ModelManager } from "#game";
import { detectHost, host, setHost } from "#host";
import { playing } from "../../../../../tests/client";
import { fakeHostApp } from "../../../../host/testHostApp";
import { sdks } from "../../../../LoginPackage/Utils/fakeSdks";
import { globals } from "../../../../main/globals";
import { fakePublisher } from "../../../../SdkPackage/fakePublisher";
import { SDKMain } from "../../../../SdkPackage/SDKMain";

const client = playing("oneHour");
// The SDKs publish these functions globally. Left in place, they would still be there for the next
// test's host.
afterEach(() => {
  globals.__SDK_LOGIN__ = false;
  publish({ sdkInit: undefined, sdkLogin: undefined, sdkLogout: undefined });
  publish({ sdkPay: undefined, extraAPI: undefined });
});

/** The running client detects its host app again. Files and connections stay those of the test. */
function moveToHost(kind: string) {
  const before = host;
  const { kind: found, app, callNative } = detectHost();
  expect(found).toBe(kind);
  setHost({ ...host, kind: found, app, callNative });
  // `before` holds the host of the test run, which comes back even if the test fails.
  onTestFinished(() => setHost(before));
  globals.__SDK_LOGIN__ = true;
}

let players = 0;

/**
 * A new player buys the shop's first gift in the host app that `enterHost` simulates. `asked`: the payment that the
 * host's SDK was asked for.
 */
async function buyOn(enterHost: () => void, asked: () => unknown) {
  // A new name per purchase, because a gift that an earlier test has bought may be sold out.
  await client.enter(`oneHour${++players}`);
  await client.stopFighting();
  // Only now, so that the player has logged in without the SDK.
  enterHost();
  await client.open("SummonMainView", { page: "GiftView" });
  const { GiftModel, PlayerModel, LoginModel } = ModelManager;
  const [gift] = GiftModel.getResidentGiftData().sort((a, b) => a.sort - b.sort);
  await client.tap("GiftView", "giftList.0.btn_buy");
  const payment = await client.until(asked, "the order at the SDK");
  const { id, name, price, showName1 } = gift;
  expect(client.sandbox.calls.findLast(({ action }) => action === "mvOrder")?.params).toMatchObject({
    product_id: `gift${price}`,
    money_num: `${price}`,
    order_expand: `0_${ActivityType.ResidentGift}_${id}_${name}_${price}_${showName1}_0_0_0_0`,
  });
  // Asking the SDK for payment delivers nothing yet. The gift counts as sold only after the
  // platform has reported the payment.
  expect(GiftModel.isSoldOut(gift)).toBe(false);
  const orderId = client.sandbox.store.state.orders.at(-1)?.id ?? "";
  await client.sandbox.platformPaid(orderId);
  await client.takeReward();
  expect([GiftModel.isSoldOut(gift), ModelManager.RechargeModel.getTotalChargeMoney()]).toEqual([
    true,
    price,
  ]);
  return {
    payment,
    orderId,
    gift,
    role: `${PlayerModel.userid}`,
    server: `${LoginModel.getUnitServerId()}`,
  };
}

test.each(["ios", "android"] as const)(
  "in the %s app, a gift is ordered, paid and delivered",
  async (kind) => {
    const sdkCalls = sdks[kind]();
    const { payment, orderId, gift, role, server } = await buyOn(
      () => moveToHost(kind),
      () => sdkCalls.find(([call]) => call === "pay")?.[1],
    );
    expect(payment).toMatchObject({
      productid: `gift${gift.price}`,
      productName: gift.showName1,
      price: `${gift.price}`,
      gamecno: orderId,
      extradata: orderId,
      roleid: role,
      serverid: server,
    });
  },
);

// Three of the hosts share the global `qg`, and only the provider's name tells them apart.
test.each([
  ["wechat", "wx", ""],
  ["bytedance", "tt", ""],
  ["alipay", "my", ""],
  ["huawei", "qg", "huawei"],
  ["oppo", "qg", "oppo"],
  ["vivo", "qg", "vivo"],
])("in the mini-game on %s, a gift is ordered, paid and delivered", async (kind, global, provider) => {
  fakeHostApp(global, { getProvider: () => provider });
  const publisher = fakePublisher();
  const enterHost = () => {
    moveToHost(kind);
    // Must follow the move, as the SDK is to start in the simulated host.
    new Node().addComponent(SDKMain).initSdkHandler();
  };
  const { payment, orderId, gift, role, server } = await buyOn(
    enterHost,
    () => publisher.callsOf("h5_pay")[0]?.[0],
  );
  // The publisher gets the total in hundredths: a gift for 6 is sent as "600". The apps above get
  // "6".
  expect(payment).toMatchObject({
    product_id: `gift${gift.price}`,
    product_name: gift.showName1,
    total: `${100 * gift.price}`,
    out_number: orderId,
    extend: orderId,
    role_id: role,
    server_id: server,
  });
});
