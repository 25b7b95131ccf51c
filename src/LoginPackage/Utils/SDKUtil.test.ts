/*
 * Runs `SDKUtil` from login to payment, ads and sharing against fake SDKs, host apps and a fake
 * web backend. A test first installs its fake host, then calls `start`, triggers calls of the game
 * or answers of the SDK, and compares what was recorded in `requests`, `events`, `toasts` and the
 * fake's own list of calls. Two kinds of time pass separately: `settle` moves the timers and the
 * date of vitest, `frames` moves the engine's `Clock`. Since the code under test keeps its state
 * in static fields and globals, the hooks around each test put much of it back.
 */
import { zlibSync } from "fflate";
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { Dispatcher, ViewManager } from "#core";
import { Clock, Node, publish, published } from "#engine";
import {
  detectHost,
  type Host,
  host,
  memoryStore,
  SdkCallbackType,
  SdkOperation,
  setHost,
  setStorage,
  storage,
} from "#host";
import { PHPUtil } from "#net";
import { fakeHostApp } from "../../host/testHostApp";
import { Agent } from "../../LoadingPackage/Agent";
import { LoadingConfig } from "../../LoadingPackage/LoadingConfig";
import { AppConfig } from "../../main/AppConfig";
import { globals } from "../../main/globals";
import { fakePublisher, publisherLogin } from "../../SdkPackage/fakePublisher";
import { SDKMain } from "../../SdkPackage/SDKMain";
import { settings as buildSettings } from "../../settings";
import { AgentConfiger } from "../AgentConfiger";
import { LoginDesc } from "../LoginDesc";
import { LoginModel } from "../LoginModel";
import { LoginUtil } from "../LoginUtil";
import { AdUtil } from "./AdUtil";
import { sdks } from "./fakeSdks";
import { SDKHelp } from "./SDKHelp";
import { SDKUtil } from "./SDKUtil";

const original = { host, storage };
/**
 * A shallow copy: assigning it back in `afterEach` restores replaced fields, but not changes
 * inside an object that a field refers to.
 */
const initial = { ...SDKUtil };

/** To the web backend, and its replies by action. */
let requests: [action: string, form: Record<string, string>][];
/**
 * A test changes an entry to make the backend refuse; actions without an entry are answered with
 * code 1000.
 */
let replies: Record<string, object>;
let events: [name: string, ...args: unknown[]][];
let toasts: unknown[];
let restart: () => void;

beforeEach(() => {
  // The 400 ms past the full second reveal how times are rounded: rounded down, as in
  // `role_update_time`, this is 1700000000, while the fake `getServerTime` rounds up to
  // 1700000001.
  vi.useFakeTimers({ now: 1_700_000_000_400 });
  vi.spyOn(console, "log").mockImplementation(() => {});
  [requests, events, toasts, restart] = [[], [], [], vi.fn()];
  replies = { mvOrder: { code: 1000, data: { order_id: "order1" } } };
  // The events are only recorded. No listener gets them, so a test sees what `SDKUtil` sends
  // without the reactions of other parts of the game.
  vi.spyOn(Dispatcher, "dispatchEvent").mockImplementation((...event) => void events.push(event));
  publish({ RollTips: { show: (text: unknown) => void toasts.push(text) } as any });
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  setHost(original.host);
  setStorage(original.storage);
  Object.assign(SDKUtil, initial);
  // `AdUtil.init` returns early while `rewardedVideoAd` is set, so without this the next test
  // would play the video object of the previous one.
  Object.assign(AdUtil, { rewardedVideoAd: undefined, adLoaded: false, playing: false });
  LoadingConfig.getVerData = null;
  publish({ sdkInit: undefined, sdkLogin: undefined, sdkLogout: undefined });
  publish({ sdkPay: undefined, extraAPI: undefined });
});

/** Starts a client that logs in through the current fake host's SDK, with a player in the game. */
function start(agent = "wdtest", query: Host["query"] = {}) {
  // The host is detected here, so a fake host app has to be installed before `start` is called.
  // Requests and restarts are replaced for every host alike.
  setHost({ ...detectHost(), query, restart, request: answerRequest });
  setStorage(memoryStore());
  AppConfig.init();
  LoadingConfig.initUrls();
  publish({ LoadingConfig, AgentConfiger });
  Object.assign(globals, { __SDK_LOGIN__: true, __AGENT_CODE__: agent });
  AgentConfiger.initUrls();
  AgentConfiger.payURL = "https://pay/";
  Object.assign(LoginDesc, {
    recharge_name: "Gold",
    Login_desc3: "-",
    recharge_wait: "wait",
    recharge_noOrder: "no order",
    ad_notEnd: "left",
  });
  Object.assign(LoginDesc, {
    recharge_closePay: "closed",
    Collections_desc20: "no data",
    adViewNotLoaed: "not loaded",
  });
  const login = new LoginModel();
  // Both classes must share one model, or the requests would not know the player whom the login
  // has stored in the other.
  PHPUtil.LoginModel = LoginUtil.LoginModel = login;
  login.updateSelectedServer({ server_id: 3, unit_server: 301, name: "Dawn" } as any);
  Object.assign(SDKUtil, {
    PlayerModel: {
      userid: 9,
      username: "Lin",
      level: 12,
      createMS: 1690000000000,
      getTotalOnlineTime: () => 500,
      getTodayOnlineTime: () => 60,
      // The results give away which type was asked for: 100 is type 1 and 200 type 2. In the same
      // way the statistics 20 and 50 stand for types 2 and 5, so swapped fields in a report are
      // noticed.
      getMoneyByType: (type: number) => type * 100,
      getStatByType: (type: number) => type * 10,
    },
    RechargeModel: { sdkPayTime: {}, currencySymbol: "$", setProductPriceDict: vi.fn() },
    ServerTimeModel: {
      getServerTime: () => Math.ceil(Date.now() / 1000),
      getOpenDateTime: () => 1680000000.2,
    },
    BlessModel: { vipLevel: 2 },
    PlayerRoleModel: { combat: "1234" },
    ChapterModel: { ChapterId: 17 },
    GuildModel: { getGuildId: () => 0, getGuildName: () => "" },
  });
  SDKUtil.init();
  // Emptied in place after `init`, so that the tests compare only events that they cause
  // themselves.
  events.length = 0;
  return login;
}

/**
 * Stands in for the web backend. The action is the last part of the path, and the form comes from
 * the query string or, if there is none, from the body. The status is 200 even for refusals, which
 * show only in the `code` of the compressed JSON.
 */
async function answerRequest({ address, body }: { address: string; body?: unknown }) {
  const { pathname, search } = new URL(address);
  const action = pathname.split("/").pop()!;
  requests.push([action, Object.fromEntries(new URLSearchParams(search || String(body)))]);
  const reply = new TextEncoder().encode(JSON.stringify(replies[action] ?? { code: 1000 }));
  return { status: 200, body: zlibSync(reply) };
}

/**
 * The async variant also lets promises continue between timers, so a chain such as "create the
 * order, then open the payment" is done afterwards. Only 10 ms pass, too few to end a waiting
 * time.
 */
const settle = () => vi.advanceTimersByTimeAsync(10);
/**
 * Small steps let delays that start during one tick end in a later one. Adding up 0.1 is inexact,
 * so there can be one tick more than expected: `frames(1)` would take 11. The tests therefore use
 * durations with some margin.
 */
const frames = (seconds: number) => {
  for (let passed = 0; passed < seconds; passed += 0.1) Clock.tick(0.1);
};
const answer = (type: SdkCallbackType, data?: unknown) => published("onSDKCallback")!(type, data);
/**
 * Shared by many tests, which pass copies of it, so that a field changed on the way doesn't reach
 * the next test.
 */
const record = { uid: "lin@host", vsign: "secret", timestamp: 1700, channel_id: "c2", gid: "77" };

/**
 * What `roleReport` makes of the models in `start`. The guild's ID 0 and empty name both become
 * "0", and the opening time 1680000000.2 is rounded up to "1680000001".
 */
const report = {
  ip: "0",
  createServerId: "301",
  serverId: "301",
  serverName: "3-Dawn",
  roleid: "9",
  roleName: "Lin",
  roleLevel: "12",
  roleArea: "0",
  roleCareerLevel: "0",
  roleCreateTime: "1690000000000",
  rolePass: "17",
  roleOnlineTime: "500",
  onlineTime: "60",
  vipLevel: "2",
  partyId: "0",
  partyName: "0",
  partyRoleId: "0",
  partyRoleName: "0",
  fightvalue: "1234",
  moneynum: "100",
  gender: "1",
  profession: "0",
  professionid: "0",
  firstRechargeAmount: "50",
  totalRechargeAmount: "20",
  remainGold: "200",
  remainGoldBind: "0",
  rechargeMoney: "0",
  openDateTime: "1680000001",
  role_update_time: 1700000000,
};

/**
 * Belongs to the payment in the first test: the price 6 gives "60" gold, the name has lost its
 * brackets and spaces, `channel` comes from the login's `channel_id`, and `notifyurl` is the
 * payment address followed by the agent's code.
 */
const order = {
  user_id: "lin@host",
  productid: "pack6",
  productName: "Gift-Pack",
  productNum: "1",
  productDesc: "0",
  price: "6",
  gold: "60",
  goldName: "Gold",
  goldRate: "10",
  serverid: "301",
  serverName: "3-Dawn",
  roleid: "9",
  rolename: "Lin",
  rolelevel: "12",
  vipLevel: "2",
  gamecno: "order1",
  notifyurl: "https://pay/wdtest",
  channel: "c2",
  isVerifyApp: false,
  giveGold: 5,
  extradata: "order1",
};

test.each(["ios", "android", "page"] as const)("login, report, payment and logout on %s", async (kind) => {
  const calls = sdks[kind]();
  const login = start();
  SDKUtil.login();
  answer(SdkCallbackType.LOGIN, { ...record });
  expect(events).toEqual([["login_loginCheck"]]);
  expect([login.getUserName(), login.getToken(), login.getSessionTime()]).toEqual([
    "lin@host",
    "secret",
    1700,
  ]);
  expect(AgentConfiger.getRealGameId()).toBe("77");
  expect(SDKUtil.getSDKLoginData()).toMatchObject({ uid: "lin@host", noRead: false });

  // Fields given by the caller win over those of the report, which has "0" as the profession.
  SDKUtil.recordRoleInfo(SdkOperation.SDK_RECORD_ENTER_SERVER, { profession: "3" });
  // The two amounts are easily mixed up: 60 goes to the backend as `money_num`, 6 is the price in
  // the SDK's record. The bonus of 5 arrives there as `giveGold`.
  SDKUtil.pay("pack6", 1, "Gift + [x] Pack", 60, "1_2", 6, 5);
  // The payment opens only after the backend has replied with an order number, so logging out
  // before this would change the order of the calls.
  await settle();
  SDKUtil.logout();
  frames(0.2);
  expect(calls).toEqual([
    ["login"],
    ["extra", 101, { ...report, profession: "3" }],
    ["pay", order],
    ["logout"],
  ]);
  const [, form] = requests.find(([action]) => action === "mvOrder")!;
  expect(form).toMatchObject({
    product_id: "pack6",
    product_num: "1",
    product_name: "Gift-Pack",
    money_num: "60",
    order_expand: "1_2",
  });
});

test.each([
  ["wechat", "wx", ""],
  ["bytedance", "tt", ""],
  ["alipay", "my", ""],
  ["huawei", "qg", "huawei"],
  ["oppo", "qg", "oppo"],
  ["vivo", "qg", "vivo"],
])("login, payment and role report reach the publisher's SDK on %s", async (_kind, global, provider) => {
  // Three of the hosts share the global `qg`, and only the provider tells them apart.
  fakeHostApp(global, { getProvider: () => provider });
  const publisher = fakePublisher();
  start();
  new Node().addComponent(SDKMain).initSdkHandler();
  SDKUtil.login();
  // Two taps before the SDK is ready: neither reaches `h5_login` yet, and once `h5_init` has
  // succeeded they lead to a single login, not to two.
  SDKUtil.login();
  frames(0.1);
  expect(publisher.callsOf("h5_login")).toHaveLength(0);
  publisher.answer("h5_init", { code: 200 });
  expect(publisher.callsOf("h5_login")).toHaveLength(1);
  publisher.answer("h5_login", { code: 200, data: publisherLogin });
  expect(events.at(-1)).toEqual(["login_loginCheck"]);

  SDKUtil.recordRoleInfo(SdkOperation.SDK_RECORD_CREATE_ROLE);
  // The price is chosen for its rounding: 4.35 * 100 is 434.99999999999994 in floating point, so
  // cutting off the decimals would charge 434 instead of the expected "435".
  SDKUtil.pay("gold", 1, "Gold", 4, undefined, 4.35);
  await settle();
  expect(publisher.callsOf("notify_wd")).toMatchObject([
    [{ base_data: { unique_id: "u1", is_new: 1, server_at: "1680000001" } }],
  ]);
  expect(publisher.callsOf("h5_pay")).toMatchObject([[{ total: "435", out_number: "order1", role_id: "9" }]]);
});

/** At the login screen, before the publisher's SDK has answered. */
function startWithPublisher() {
  fakeHostApp("tt", { showToast: () => {} });
  const publisher = fakePublisher();
  start();
  new Node().addComponent(SDKMain).initSdkHandler();
  SDKUtil.login();
  frames(0.1);
  return publisher;
}

// Each case covers one way to fail, and is applied to both calls in the loop below.
test.each<[string, (reply: (answer?: unknown) => void) => void]>([
  ["fails", (reply) => reply({ code: 500 })],
  ["sends an empty answer", (reply) => reply()],
  ["never answers", () => {}],
])(
  "if the publisher's SDK %s, its start is repeated, and the player can try to log in again",
  (_case, react) => {
    const publisher = startWithPublisher();
    // The order is fixed: the good answer to `h5_init` at the end of the first round causes the
    // first `h5_login`, which the second round then lets fail.
    for (const call of ["h5_init", "h5_login"] as const) {
      react((answer) => publisher.answer(call, answer));
      // Long enough for a call without an answer to be given up. Only then does another tap on
      // login repeat it, which makes two calls in all.
      frames(11);
      SDKUtil.login();
      expect(publisher.callsOf(call)).toHaveLength(2);
      publisher.answer(call, { code: 200, data: publisherLogin });
    }
    expect(events.at(-1)).toEqual(["login_loginCheck"]);
  },
);

test("a login counts even if the player takes a minute for it", () => {
  const publisher = startWithPublisher();
  publisher.answer("h5_init", { code: 200 });
  // Far longer than the 11 seconds after which a new attempt is possible: a late answer to the
  // first attempt must still be accepted.
  frames(60);
  publisher.answer("h5_login", { code: 200, data: publisherLogin });
  expect(events.at(-1)).toEqual(["login_loginCheck"]);
});

test("a logout restarts the client; changing the account also logs out of the SDK", () => {
  const calls = sdks.page();
  const login = start();
  answer(SdkCallbackType.LOGIN, { ...record });
  // With this argument the SDK's own session has to end too, hence the one "logout" among the
  // calls. The restart comes a little later, so the frames must pass first.
  answer(SdkCallbackType.LOGOUT, "changeAccount");
  frames(0.2);
  expect(restart).toHaveBeenCalledOnce();
  expect([login.getUserName(), login.getToken(), SDKUtil.getSDKLoginData()]).toEqual(["", "", {}]);
  expect(calls).toEqual([["logout"]]);

  // An account switched inside the SDK arrives as an extra message with a full login record, and
  // is handled like a login. `restart` is a mock, so the same client is still there to receive it.
  answer(SdkCallbackType.EXT, { ...record, type: "switchAccount", uid: "other" });
  expect(login.getUserName()).toBe("other");
  expect(events.at(-1)).toEqual(["login_loginCheck"]);
});

test("a cancelled login is requested again, and a login without data is reported", async () => {
  const calls = sdks.page();
  start();
  globals.__IS_RELEASE__ = true;
  answer(SdkCallbackType.LOGIN);
  await settle();
  expect(requests.at(-1)).toMatchObject(["report_bug", { bugType: "4" }]);
  // The exact list of events also proves that the login without data before it has sent none. The
  // cancelled one sends its failure and asks the SDK for a login again.
  answer(SdkCallbackType.LOGIN, { type: "cancelLogin" });
  expect(events).toEqual([["login_sdklogin_failed"]]);
  expect(calls).toEqual([["login"]]);
});

test("a payment does not start soon after one for the same product, without an order, or while payments are closed", async () => {
  const calls = sdks.page();
  start();
  const pay = async (product: string) => {
    SDKUtil.pay(product, 1, "Gold", 60, undefined, 6);
    await settle();
  };
  // The waiting time counts per product: "b" goes through right after "a", while the second "a"
  // only shows "wait". After five more seconds "a" is accepted again, which makes three payments.
  void pay("a"); // The next payment is requested while this one's order is still being created.
  await pay("b");
  await pay("a");
  vi.advanceTimersByTime(5000);
  await pay("a");
  expect(calls).toHaveLength(3);
  expect(toasts).toEqual(["wait"]);

  replies.mvOrder = { code: 1 };
  // Two refusals in a row both show "no order" and not "wait": an attempt that got no order must
  // not block the next one.
  for (const _retry of [1, 2]) await pay("c");
  LoadingConfig.getVerData = { extend: { closePay: 1 } };
  await pay("d");
  expect(calls).toHaveLength(3);
  expect(toasts).toEqual(["wait", "no order", "no order", "closed"]);
});

test("on a slow connection, a second tap doesn't open a second payment", async () => {
  const calls = sdks.page();
  start();
  // Taken out before the host is replaced, so that the slow version calls the earlier function and
  // not itself.
  const { request } = host;
  setHost({
    ...host,
    async request(sent) {
      await new Promise((resolve) => setTimeout(resolve, 4000));
      return request(sent);
    },
  });
  const pay = () => SDKUtil.pay("a", 1, "Gold", 60, undefined, 6);
  pay();
  // The order arrives after 4 seconds, so at the second tap, after 6, the payment is only 2
  // seconds old. Counted from the first tap, the 5 seconds that suffice in the test above would be
  // over, and a second payment would open.
  await vi.advanceTimersByTimeAsync(6000);
  pay();
  await vi.advanceTimersByTimeAsync(6000);
  expect([calls.length, toasts]).toEqual([1, ["wait"]]);
});

test("if the SDK can't open a payment, the player reads it and can try again at once", async () => {
  start();
  vi.spyOn(console, "error").mockImplementation(() => {});
  // Throws only once. The second try reaches the SDK without a "wait", so a payment that failed to
  // open must not count as begun.
  const sdkPay = vi.fn().mockImplementationOnce(() => {
    throw new Error("no payments today");
  });
  publish({ sdkPay });
  for (const _try of [1, 2]) {
    SDKUtil.pay("a", 1, "Gold", 60, undefined, 6);
    await settle();
  }
  expect([sdkPay.mock.calls.length, toasts]).toEqual([2, ["no order"]]);
});

// Either record alone can switch the flag on: `verifyApp` with 1 or 3 but not 2, `zfReview`, or a
// `dd` of 0 from the SDK. A missing `dd` is not the same as 0, as the third case shows. While the
// flag is on, links don't open.
test.each([
  [{ verifyApp: 1 }, {}, true],
  [{ verifyApp: 3 }, {}, true],
  [{ verifyApp: 2 }, {}, false],
  [{ extend: { zfReview: "1" } }, {}, true],
  [{}, { dd: 0 }, true],
  [{}, { dd: 1 }, false],
])("version record %j and SDK record %j: `isVerifyApp` is %s", (version, sdk, isReduced) => {
  start();
  LoadingConfig.getVerData = version;
  answer(SdkCallbackType.INIT, sdk);
  expect(SDKUtil.isVerifyApp()).toBe(isReduced);
  const openAddress = vi.spyOn(host, "openAddress").mockReturnValue();
  SDKUtil.openURL("https://forum");
  expect(openAddress).toHaveBeenCalledTimes(isReduced ? 0 : 1);
});

test("a partner's channel only gets reports signed by the backend", async () => {
  const calls = sdks.page();
  // The code contains `partnerAgents` from the settings, which is what makes this channel need a
  // signature.
  start("wddivozuviv1");
  // Registered before the global is set, so it is removed even if an expectation fails.
  onTestFinished(() => void Reflect.deleteProperty(globalThis, "partnerRuntime"));
  Object.assign(globalThis, {
    partnerRuntime: {
      config: { appInitData: { junior_param: { app_id: "app" } }, accountTokenData: { user_id: "u" } },
    },
  });
  // Without a signature nothing may be sent, not even an unsigned report.
  replies.MakePlatSign = { code: 1 };
  SDKUtil.recordRoleInfo(SdkOperation.SDK_RECORD_LEVEL_UPDATE);
  await settle();
  expect(calls).toEqual([]);
  replies.MakePlatSign = { code: 1000, data: { sign: "signed" } };
  SDKUtil.recordRoleInfo(SdkOperation.SDK_RECORD_LEVEL_UPDATE);
  await settle();
  const SDK_Sign_Data = { partner_sign: "signed" };
  expect(calls).toEqual([["extra", 102, { ...report, upload_type: "UPGRADE", SDK_Sign_Data }]]);
  // `find` returns the first of the two requests. Its time is in milliseconds but cut to the full
  // second: 1700000000400 becomes "1700000000000".
  expect(requests.find(([action]) => action === "MakePlatSign")![1]).toMatchObject({
    platform: "wddivozuviv1",
    app_id: "app",
    user_id: "u",
    cp_server_id: "301",
    cp_role_id: "9",
    cp_role_level: "12",
    upload_type: "UPGRADE",
    cp_role_balance: "100",
    cp_fighting_capacity: "1234",
    request_time: "1700000000000",
  });
});

/** The test triggers its events. */
function fakeVideo() {
  // Filled when `AdUtil.init` registers its callbacks, so a test can use the entries only after
  // `start`.
  const on: Record<string, (result?: unknown) => void> = {};
  const video = {
    load: vi.fn(async () => {}),
    show: vi.fn(async () => {}),
    onLoad: (callback: () => void) => (on.load = callback),
    onError: () => {},
    onClose: (callback: () => void) => (on.close = callback),
  };
  return { video, on };
}

test.each([
  ["wechat", "wx", "adunit-0000000000000001"],
  ["bytedance", "tt", "sandboxunit0000001"],
])("a video on %s is rewarded only if it was watched to the end", async (kind, global, adUnitId) => {
  const { video, on } = fakeVideo();
  const { calls } = fakeHostApp(global, { createRewardedVideoAd: () => video });
  start();
  expect(calls.at(-1)).toEqual(["createRewardedVideoAd", { adUnitId }]);
  const reward = vi.fn();
  const play = () => SDKUtil.playVideo(7, 1, reward);
  play();
  expect(toasts).toEqual(["not loaded"]);
  expect(video.load).toHaveBeenCalled(); // For the next tap.

  on.load!();
  play();
  // Ignored, since a video is already playing: it adds neither a call of `show` nor an event with
  // state 1.
  play();
  on.close!({ isEnded: false });
  expect(reward).not.toHaveBeenCalled();
  // The first `show` fails, and the video is loaded and shown again without the player noticing.
  // With the video before, this makes three calls of `show`.
  video.show.mockRejectedValueOnce(new Error("worn out"));
  play();
  await settle();
  // A host that gives no result counts as having shown the whole video.
  on.close!();
  expect(reward).toHaveBeenCalledOnce();
  expect(video.show).toHaveBeenCalledTimes(3);
  // Two videos, each with a start and an end: state 1 then 3 for the one closed early, 1 then 2
  // for the one watched.
  const states = [1, 3, 1, 2].map((state) => ["PlayAd_State", { adId: "7_1", state }]);
  expect(events).toEqual([["PlayAd_Failed"], ...states]);
  // On WeChat a watched video is used up until `onLoad` is called again; on the other host the
  // flag stays set.
  expect(AdUtil.adLoaded).toBe(kind !== "wechat");
});

test("a lost network is noticed although the host app can't prepare videos", () => {
  const createRewardedVideoAd = () => {
    throw new Error("on purpose");
  };
  const { calls } = fakeHostApp("wx", { createRewardedVideoAd, onNetworkStatusChange: () => {} });
  const consoleError = vi.spyOn(console, "error").mockReturnValue();
  start();
  // The error is reported once and must not stop the rest of the start, where the network listener
  // is registered.
  expect(consoleError).toHaveBeenCalledOnce();
  expect(calls.map(([name]) => name)).toContain("onNetworkStatusChange");
});

test("a video that can't be played, even after loading it again, shows a message", async () => {
  const { video, on } = fakeVideo();
  fakeHostApp("wx", { createRewardedVideoAd: () => video });
  start();
  const consoleError = vi.spyOn(console, "error").mockReturnValue();
  on.load!();
  // Fails on every call, so the second attempt inside `showOrReload` fails too. Only that one is
  // reported: two tries give four failures but two errors. The second try also shows that
  // `playing` was reset.
  video.show.mockRejectedValue(new Error("cut off"));
  for (const _try of [1, 2]) {
    SDKUtil.playVideo(7, 1, () => {});
    await settle();
  }
  expect(toasts).toEqual(["not loaded", "not loaded"]);
  expect(consoleError).toHaveBeenCalledTimes(2);
});

test("a video that never ends doesn't prevent the next one, which is rewarded once", () => {
  const { video, on } = fakeVideo();
  fakeHostApp("tt", { createRewardedVideoAd: () => video });
  start();
  on.load!();
  const reward = vi.fn();
  for (const _video of [1, 2]) {
    SDKUtil.playVideo(7, 1, reward);
    // Just over the 120 seconds of `END_TIMEOUT`, after which a video whose end was never reported
    // stops blocking others.
    frames(121);
  }
  expect(video.show).toHaveBeenCalledTimes(2);
  // The first report takes the callback away, so the second finds none and gives no further
  // reward.
  for (const _report of [1, 2]) on.close!({ isEnded: true });
  expect(reward).toHaveBeenCalledOnce();
});

test.each([
  ["page", { sdkAdId: "5", adId: "4_2" }],
  ["ios", { adId: "4_2" }],
] as const)("an SDK video on %s is rewarded once", (kind, request) => {
  const calls = sdks[kind]();
  start("wdtest", { sdkAdId: "5" });
  vi.spyOn(Agent, "isSDkAd", "get").mockReturnValue(true);
  const reward = vi.fn();
  SDKUtil.playVideo(4, 2, reward);
  expect(calls).toEqual([["extra", 163, request]]);
  // Type and data come as text here and as a number and an object below; both forms have to be
  // understood. An unfinished video only shows a message and keeps the request open, so the later
  // success still counts.
  answer(SdkCallbackType.EXT, { type: "163", data: '{"adId":"4_2","isEnd":false}' });
  expect(toasts).toEqual(["left"]);
  answer(SdkCallbackType.EXT, { type: 163, data: { adId: "4_2", isEnd: true } });
  answer(SdkCallbackType.EXT, { type: 163, data: { adId: "4_2", isEnd: true } });
  expect(reward).toHaveBeenCalledOnce();
});

test("if the SDK can't open a video, the player reads it", () => {
  vi.spyOn(console, "error").mockReturnValue();
  start();
  publish({
    extraAPI() {
      throw new Error("no videos today");
    },
  });
  SDKUtil.playVideo(4, 2, () => {});
  expect([toasts, events]).toEqual([["not loaded"], [["PlayAd_Failed"]]]);
});

test("without ads the reward needs no video; in a store review the game's own ad window opens", () => {
  const calls = sdks.page();
  start();
  const open = vi.spyOn(ViewManager, "open").mockReturnValue(undefined);
  const reward = vi.fn();
  SDKUtil.ingoreAd = true;
  SDKUtil.playVideo(1, 1, reward);
  // Switched back so that the next call depends on `adSwitch` alone. In both cases the reward
  // comes some frames later, not during the call.
  SDKUtil.ingoreAd = false;
  LoadingConfig.getVerData = { extend: { adSwitch: "3" } };
  SDKUtil.playVideo(1, 1, reward);
  expect(reward).not.toHaveBeenCalled();
  frames(0.3);
  expect(reward).toHaveBeenCalledTimes(2);

  for (const version of [{ extend: { adSwitch: 2 } }, { verifyApp: 1 }]) {
    LoadingConfig.getVerData = version;
    SDKUtil.playVideo(1, 2, reward);
  }
  const args = { callback: reward, adId: "1_2" };
  expect(open.mock.calls).toEqual([
    ["AdView", args],
    ["AdView", args],
  ]);
  expect([calls, events]).toEqual([[], []]);
});

test("a share is rewarded once, even if the host doesn't reply, but not if it reports a failure", () => {
  const calls = sdks.page();
  start();
  const shareCount = () => events.filter(([name]) => name === "Player_WeChatShare").length;
  // Returns the total so far, not the rewards of this share. So 1, 2, 2 means one without any
  // reply, one despite two replies, and none after an error code.
  const share = (...answers: object[]) => {
    SDKUtil.wxShare(["picture", "page"]);
    for (const data of answers) answer(SdkCallbackType.EXT, { type: 155, data });
    frames(3);
    return shareCount();
  };
  expect([share(), share({}, {}), share({ code: 1 })]).toEqual([1, 2, 2]);
  expect(calls).toEqual([1, 2, 3].map(() => ["extra", 155, {}]));
});

test("overseas apps share a web page on iOS and a picture elsewhere", () => {
  buildSettings.overseasAgents.push("en_google", "en_ios");
  buildSettings.overseasIosAgents.push("en_ios");
  // The lists belong to the shared build settings and are changed in place, so they must be
  // emptied for other tests.
  onTestFinished(() => {
    buildSettings.overseasAgents.length = buildSettings.overseasIosAgents.length = 0;
  });
  for (const [os, agent, data] of [
    ["ios", "en_ios", { shareUrl: "https://page" }],
    ["android", "en_google", { imagePath: "share.png" }],
  ] as const) {
    const calls = sdks[os]();
    start(agent);
    SDKUtil.wxShare(["share.png", "https://page"]);
    SDKUtil.openURL("https://forum", "Forum");
    expect(calls).toEqual([
      ["extra", 306, data],
      ["extra", 407, { title: "Forum", url: "https://forum" }],
    ]);
  }
});

test.each([
  ["wechat", "wx", "wdtest", 1, "sandbox-template-1", "open1"],
  ["bytedance", "tt", "wddouyinh5", 7, "sandbox-douyin-7", "7"],
  ["wechat without a template", "wx", "wdtest", 7, undefined, undefined],
])(
  "the game is told which message template the player has subscribed to on %s",
  (_case, global, agent, kind, template, openId) => {
    const { calls, stored } = fakeHostApp(global, {
      requestSubscribeMessage: { [template ?? ""]: "accept", errMsg: "ok" },
    });
    // On WeChat the player's open ID is read from this stored entry; in the other case the
    // expected ID is the `user_id` of the login. Kinds count from 1, and "wdtest" has six
    // templates, so for kind 7 the player isn't asked and no event is sent.
    stored.set("xc_wxInfo", { openid: "open1" });
    start(agent);
    answer(SdkCallbackType.LOGIN, { ...record, user_id: "7" });
    events.length = 0;
    SDKUtil.wxSubscrip(kind);
    const asked = calls.filter(([name]) => name === "requestSubscribeMessage");
    expect(asked).toEqual(template ? [["requestSubscribeMessage", { tmplIds: [template] }]] : []);
    const subscribed = { type: kind, openId, gameId: SDKUtil.getGameId() };
    expect(events).toEqual(template ? [["Player_WeChatSubscribe", subscribed]] : []);
  },
);

test.each([
  ["CN", "android", "￥"],
  ["tw", "ios", "TWD"],
  ["tw", "android", "￥"],
  ["CN", "ios", "￥"],
] as const)("store prices with language %s on %s use the currency sign %s", (language, os, symbol) => {
  const calls = sdks[os]();
  start();
  globals.__LANGUAGE__ = language;
  SDKUtil.getProductsInformation(["a", "b"]);
  expect(calls).toEqual([["extra", 316, { products: ["a", "b"] }]]);
  // The SDK sends the narrow yen sign, while the game expects the wide one. Only the combination
  // of "tw" and iOS takes the currency code instead.
  SDKHelp.callBack(SdkCallbackType.EXT, {
    type: "316",
    currencyCode: "TWD",
    currencySymbol: "\u00a5",
    productPriceDict: { a: "1" },
  });
  expect(SDKUtil.RechargeModel.currencySymbol).toBe(symbol);
  expect(SDKUtil.RechargeModel.setProductPriceDict).toHaveBeenCalledWith({ a: "1" });
});

test.each<[string, (reply: (answer: { ret: number }) => void) => void]>([
  ["never", () => {}],
  [
    "twice",
    (reply) => {
      reply({ ret: 1 });
      reply({ ret: 1 });
    },
  ],
  [
    "with an error",
    () => {
      throw new Error("too old");
    },
  ],
])("a text is sent once if the SDK answers its check %s", async (_case, react) => {
  vi.spyOn(console, "error").mockReturnValue();
  start();
  // The SDK gets the callback among its data, so each case decides whether, and how often, to call
  // it.
  publish({ extraAPI: (_operation, { callback }) => react(callback) });
  const send = vi.fn();
  SDKUtil.checkMsg("hello", send);
  // Enough time for the check to be given up. A silent or broken SDK must not swallow the player's
  // text, and a second answer must not send it twice.
  frames(6);
  await settle();
  expect(send.mock.calls).toEqual([[{ ret: 1 }]]);
});

test("without an SDK every call still gets a reply", () => {
  start();
  const check = vi.fn();
  SDKUtil.checkMsg("hello", check);
  expect(check).toHaveBeenCalledWith({ ret: 1 });
  const callback = vi.fn();
  SDKUtil.checkScene(callback);
  // Without an SDK the second callback, the one for failure, is called.
  SDKUtil.navigateToScene(vi.fn(), () => callback("failed"));
  expect(callback.mock.calls).toEqual([[false], ["failed"]]);
  SDKUtil.getPlayerWxInfo(vi.fn());
  expect(toasts).toEqual(["非微信环境无法获取昵称、头像"]);
  expect([SDKUtil.openService(), SDKUtil.isIos(), SDKUtil.isVerifyApp()]).toEqual([false, false, false]);
  // These two have no result to compare; the test fails if one of them throws.
  SDKUtil.eventTrack("complete_2_day");
  SDKUtil.exitGameBySdk();
});
