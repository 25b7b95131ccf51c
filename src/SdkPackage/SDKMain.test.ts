/*
 * Tests `SDKMain` between three fakes: the host's app, the publisher's SDK and the client's
 * callback. Tests call the published functions as the client would, let the publisher reply with
 * `publisher.answer`, and compare what arrives in `answers` or is shown as a toast. Delays made
 * with `later` pass when `Clock.tick` is called, whereas `Date.now` stands still at 5000.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Clock, Node, publish, published } from "#engine";
import {
  detectHost,
  host,
  SdkCallbackType,
  SdkOperation,
  type SdkPayRecord,
  setHost,
  setStorage,
  storage,
} from "#host";
import { fakeHostApp } from "../host/testHostApp";
import { fakePublisher, publisherLogin } from "./fakePublisher";
import { SDKMain } from "./SDKMain";

let answers: [type: SdkCallbackType, data: any][];
beforeEach(() => {
  answers = [];
  // Everything `SDKMain` tells the client arrives here as a pair of type and data, in order.
  publish({ onSDKCallback: (type, data) => void answers.push([type, data]) });
  vi.spyOn(console, "log").mockImplementation(() => {});
  // The fixed time makes the ids of invitations predictable, such as "301_9_5000".
  vi.spyOn(Date, "now").mockReturnValue(5000);
});
/**
 * These are read while the file loads, before a test replaces them.
 */
const [browser, pageStorage] = [host, storage];
afterEach(() => {
  setHost(browser);
  setStorage(pageStorage);
  publish({ onSDKCallback: undefined });
  vi.restoreAllMocks();
});

/**
 * The order matters: `detectHost` needs the fake app to exist, and `initSdkHandler` looks for the
 * publisher's SDK at once.
 */
function start(functions: Record<string, unknown> = {}, global = "wx") {
  const app = fakeHostApp(global, { showToast: () => {}, ...functions });
  setHost(detectHost());
  const publisher = fakePublisher();
  new Node().addComponent(SDKMain).initSdkHandler();
  // The component starts the SDK after 0.001 seconds, so `h5_init` has been called when this
  // function returns.
  Clock.tick(0.1);
  return { ...app, publisher };
}

const toasts = (calls: any[][]) =>
  calls.filter(([name]) => name === "showToast").map(([, { title }]) => title);

test("`sdkInit` is answered when the SDK has started, and at once from then on", () => {
  const { publisher } = start();
  published("sdkInit")!();
  // The SDK has been started but hasn't answered, so there is nothing to tell the client yet.
  expect(answers).toEqual([]);
  publisher.answer("h5_init", { code: 200 });
  published("sdkInit")!();
  // The first entry comes from the SDK's answer, the second from the call after it, which is
  // served without another `h5_init`.
  expect(answers).toEqual([
    [SdkCallbackType.INIT, {}],
    [SdkCallbackType.INIT, {}],
  ]);
  expect(publisher.callsOf("h5_init")).toHaveLength(1);
});

test("if the SDK fails to start, the player sees a message and `sdkInit` gets no reply", () => {
  const { publisher, calls } = start();
  publisher.answer("h5_init", { code: 500 });
  published("sdkInit")!();
  expect(answers).toEqual([]);
  expect(toasts(calls)).toEqual(["SDK初始化失败"]);
});

test("if the page offers the SDK too late, the player sees a message, and the SDK starts as soon as it is there", () => {
  const consoleError = vi.spyOn(console, "error").mockReturnValue();
  const { calls } = fakeHostApp("wx", { showToast: () => {} });
  setHost(detectHost());
  new Node().addComponent(SDKMain).initSdkHandler();
  expect([toasts(calls), consoleError.mock.calls.length]).toEqual([["SDK初始化失败"], 1]);
  const publisher = fakePublisher();
  // 42 frames of 0.25 seconds are 10.5 seconds. That passes the 10 seconds until the next search
  // for the SDK and leaves frames for the short delay before its start.
  for (let frame = 0; frame < 42; frame++) Clock.tick(0.25);
  publisher.answer("h5_init", { code: 200 });
  expect(answers).toEqual([[SdkCallbackType.INIT, {}]]);
});

test("the client starts although the SDK's first function throws", () => {
  const consoleError = vi.spyOn(console, "error").mockReturnValue();
  fakePublisher();
  // The function must be replaced between the creation of the fake and `initSdkHandler`, which is
  // why `start` isn't used here.
  published("zadev")!.notify_cp = () => {
    throw new Error("on purpose");
  };
  new Node().addComponent(SDKMain).initSdkHandler();
  expect(consoleError).toHaveBeenCalledOnce();
});

test("only one login runs at a time, and its record is delivered again until the client has read it", () => {
  const { publisher, calls } = start();
  const login = published("sdkLogin")!;
  login();
  // The first login is still open, so this call has no effect.
  login();
  publisher.answer("h5_login", { code: 401 });
  expect(toasts(calls)).toEqual(["登录失败"]);
  login();
  publisher.answer("h5_login", { code: 200, data: publisherLogin });
  login();
  // The calls are the refused login and the successful one. The last `login()` delivered the
  // unread record again without asking the publisher.
  expect(publisher.callsOf("h5_login")).toHaveLength(2);
  const record = { ...publisherLogin, type: "login", uid: "u1", timestamp: 1700000000, noRead: true };
  expect(answers).toEqual([
    [SdkCallbackType.LOGIN, record],
    [SdkCallbackType.LOGIN, record],
  ]);
  // The client marks a record as read by changing the delivered object itself. The component holds
  // the same object, so its next login asks the publisher again.
  answers[0]![1].noRead = false;
  login();
  expect(publisher.callsOf("h5_login")).toHaveLength(3);
});

test("if the SDK can't open the login, the player sees a message and can try again at once", () => {
  vi.spyOn(console, "error").mockReturnValue();
  const { publisher, calls } = start();
  const sdk = published("zadev")!;
  const { h5_login } = sdk;
  sdk.h5_login = () => {
    throw new Error("on purpose");
  };
  published("sdkLogin")!();
  expect(toasts(calls)).toEqual(["登录失败"]);
  sdk.h5_login = h5_login;
  // No time has passed since the error, so the failed call must have released the login at once
  // instead of after its waiting time.
  published("sdkLogin")!();
  expect(publisher.callsOf("h5_login")).toHaveLength(1);
});

const order = {
  gamecno: "order1",
  price: "6",
  serverid: "301",
  serverName: "Dawn",
  roleid: "9",
  rolename: "Lin",
  rolelevel: "012",
  vipLevel: "2",
  productid: "gold6",
  productName: "Gold",
  productDesc: "0",
  notifyurl: "https://pay/test",
  extradata: "order1",
} as SdkPayRecord;

test("an order contains all fields; an expired token logs the player out", () => {
  const { publisher, calls } = start();
  published("sdkPay")!(order);
  // The price of "6" becomes "600" cents, the level "012" becomes "12", and without an `amount`
  // one piece is ordered.
  expect(publisher.callsOf("h5_pay")).toEqual([
    [
      {
        out_number: "order1",
        total: "600",
        server_id: "301",
        server_name: "Dawn",
        role_id: "9",
        role_name: "Lin",
        level: "12",
        vip_level: "2",
        product_id: "gold6",
        product_name: "Gold",
        product_count: "1",
        product_desc: "0",
        notify: "https://pay/test",
        extend: "order1",
      },
    ],
  ]);
  // The last argument picks the callback, counted from 0: 1 is the failure, which is just logged,
  // and 2 is the expired token.
  publisher.answer("h5_pay", {}, 1);
  expect(answers).toEqual([]);
  publisher.answer("h5_pay", undefined, 2);
  expect(toasts(calls)).toEqual(["Token expired"]);
  expect(answers).toEqual([[SdkCallbackType.LOGOUT, "changeAccount"]]);
});

// These prices have no exact binary form: 0.57 * 100 gives 56.99999999999999 and 4.35 * 100 gives
// 434.99999999999994. Cutting off the fraction would charge a cent too little, so the result has
// to be rounded.
test.each([
  ["0.57", 1, "57"],
  ["19.99", 3, "5997"],
  ["4.35", 1, "435"],
])("a price of %s times %i is %s cents", (price, amount, total) => {
  const { publisher } = start();
  published("sdkPay")!({ ...order, price, amount });
  expect(publisher.callsOf("h5_pay")[0]).toMatchObject([{ total, product_count: String(amount) }]);
});

// Creating a role and entering a server reach the publisher under the same action; `is_new` tells
// them apart.
test.each([
  [SdkOperation.SDK_RECORD_CREATE_ROLE, "loginEvent", 1],
  [SdkOperation.SDK_RECORD_ENTER_SERVER, "loginEvent", 0],
  [SdkOperation.SDK_RECORD_LEVEL_UPDATE, "levelEvent", 0],
  [SdkOperation.SDK_RECORD_CHOOSE_SERVER, "serverEvent", 0],
])("role report %i reaches the publisher as %s", (operation, action, is_new) => {
  const { publisher } = start();
  // The report's `unique_id` comes from the login record, so the login has to be answered first.
  published("sdkLogin")!();
  publisher.answer("h5_login", { code: 200, data: publisherLogin });
  published("extraAPI")!(operation, {
    roleid: "9",
    roleName: "Lin",
    serverId: "301",
    serverName: "Dawn",
    openDateTime: "1690000000",
    partyName: "Cranes",
    roleLevel: "12",
    vipLevel: "2",
    moneynum: "80",
    remainGold: "90",
    roleCareerLevel: "0",
    fightvalue: "1234",
    roleCreateTime: "1691111111",
  });
  expect(publisher.callsOf("notify_wd")).toEqual([
    [
      {
        base_data: {
          action,
          unique_id: "u1",
          role_id: "9",
          role_name: "Lin",
          server_id: "301",
          specific_server_id: 0,
          server_name: "Dawn",
          server_at: "1690000000",
          area: "301",
          is_new,
          party_name: "Cranes",
        },
        extend_data: {
          role_level: "12",
          vip_level: "2",
          balance: "80",
          score: "90",
          career_level: "0",
          fight: "1234",
          role_create_time: "1691111111",
          role_update_time: 0,
        },
      },
    ],
  ]);
});

test("invitations contain the sender, whatever characters the name has", () => {
  let menu!: () => unknown;
  const { calls, stored } = start({
    showShareMenu: () => {},
    onShareAppMessage: (callback: () => unknown) => (menu = callback),
    shareAppMessage: () => {},
  });
  // The host may ask for an invitation before the client has set any share data, so defaults fill
  // the query.
  expect(menu()).toMatchObject({
    query: expect.stringContaining("platform=default&userName=default&playerId=-1"),
  });
  // Opening the menu has already reported a share, which must not count below.
  answers = [];

  const extraAPI = published("extraAPI")!;
  extraAPI(SdkOperation.SDK_SET_SHARE_INFO, {
    platform: "test",
    userName: "a&b=李",
    playerId: 9,
    unit_server: 301,
    sharePicPath: "https://cdn/",
    picNum: 11,
    p7_extrasParams: "&platform=test",
  });
  expect(stored.get("p7_extrasParams")).toBe("&platform=test");
  // The random values are the two ends of the range: with 11 pictures 0 selects "1.jpg", and 0.999
  // selects "11.jpg".
  vi.spyOn(Math, "random").mockReturnValueOnce(0).mockReturnValueOnce(0.999);
  extraAPI(SdkOperation.SDK_DO_SHARE, {});
  // Without escaping, the `&` and `=` in the name would split the query into wrong parameters. The
  // `uuid` joins server, player and time.
  const query = "platform=test&userName=a%26b%3D%E6%9D%8E&playerId=9&unitServer=301&uuid=301_9_5000";
  expect(calls.at(-1)).toEqual(["shareAppMessage", { imageUrlId: "", imageUrl: "https://cdn/1.jpg", query }]);
  expect(menu()).toEqual({ imageUrlId: "", imageUrl: "https://cdn/11.jpg", query });
  const data = { platform: "test", userName: "a&b=李", playerId: 9, unit_server: 301, uuid: "301_9_5000" };
  // One report belongs to `SDK_DO_SHARE` and one to the menu, since making an invitation already
  // counts as sharing.
  expect(answers).toEqual([
    [SdkCallbackType.EXT, { type: 155, data }],
    [SdkCallbackType.EXT, { type: 155, data }],
  ]);
});

// A text is held back just when the check succeeded and calls it risky. In the last case the check
// itself failed, so its `risky: 1` is ignored and the text may be sent.
test.each([
  ["risky", { code: 200, data: { risky: 1 } }, 0],
  ["harmless", { code: 200, data: { risky: 0 } }, 1],
  ["unchecked", { code: 500, data: { risky: 1 } }, 1],
])("the client is told whether a %s text may be sent", (_case, reply, ret) => {
  const { publisher } = start();
  const callback = vi.fn();
  published("extraAPI")!(SdkOperation.SDK_CHECK_MSG, { text: "hello", callback });
  expect(publisher.callsOf("h5_content_check")).toEqual([[{ content: "hello" }]]);
  publisher.answer("h5_content_check", reply);
  expect(callback).toHaveBeenCalledWith({ ret });
});

test("each ad reports under its own id whether it was watched to the end", () => {
  const { publisher } = start();
  const play = (adId: string) => published("extraAPI")!(SdkOperation.SDK_PLAY_AD, { adId, sdkAdId: "1" });
  play("7_1");
  // This answer has to come before the next ad is played, because results are reported under the
  // id of the ad played last.
  publisher.answer("h5_show_init", { resultCode: 1 });
  play("4_2");
  publisher.answer("h5_show_init", { resultCode: 0 });
  // Both ads use the unit "1", which is listened to once but shown twice.
  expect(publisher.callsOf("h5_show_init")).toEqual([["1"]]);
  expect(publisher.callsOf("h5_show_ad")).toEqual([["1"], ["1"]]);
  expect(answers).toEqual([
    [SdkCallbackType.EXT, { type: 163, data: { adId: "7_1", isEnd: true } }],
    [SdkCallbackType.EXT, { type: 163, data: { adId: "4_2", isEnd: false } }],
  ]);
});

test.each([
  ["agrees", true, 1],
  ["doesn't want it now", false, 0],
])(
  "an update of the mini-game is applied only with the player's consent: the player %s",
  (_case, confirm, times) => {
    // Holds the handlers given to the update manager, so the test can play the host's part.
    const on: Record<string, (result?: unknown) => void> = {};
    const applyUpdate = vi.fn();
    const { calls } = start({
      showModal: { confirm },
      getUpdateManager: () => ({
        onCheckForUpdate: (callback: () => void) => (on.check = callback),
        onUpdateReady: (callback: () => void) => (on.ready = callback),
        onUpdateFailed: (callback: () => void) => (on.failed = callback),
        applyUpdate,
      }),
    });
    // Four seconds pass the two-second delay before the update check, which registers the handlers
    // used next.
    for (let frame = 0; frame < 40; frame++) Clock.tick(0.1);
    on.check!({ hasUpdate: true });
    on.ready!();
    expect(calls.at(-1)).toMatchObject(["showModal", { title: "更新提示" }]);
    // The update is ready in both cases; the player's answer alone decides whether it is applied.
    expect(applyUpdate).toHaveBeenCalledTimes(times);
  },
);
