/*
 * Tests the web clients and the backend calls built on them, with the host's `request` replaced by
 * a fake. A request is recorded in `requests`, takes the next entry of `answers` and is answered
 * after 100 ms of fake time. Tests therefore queue their answers before they send, and move the
 * timers on before they look at results. What was sent can be checked at once, because the fake
 * records it before it waits.
 */
import { createHash } from "node:crypto";
import { zlibSync } from "fflate";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type HttpRequest, host, memoryStore, setHost, setStorage, storage } from "#host";
import { globals } from "../../main/globals";
import { HttpUtil } from "./HttpUtil";
import { PHPUtil } from "./PHPUtil";
import { LoadingHttpUtil } from "./start/LoadingHttpUtil";
import { BugInfoType } from "./start/LoadingPHPType";
import { LoadingPHPUtil } from "./start/LoadingPHPUtil";
import type { WebReply } from "./start/SignedHttpClient";

const original = { host, storage };
const service = "https://backend.test/v1/client/";
const md5 = (text: string) => createHash("md5").update(text).digest("hex");
const deflated = (text: string) => zlibSync(new TextEncoder().encode(text));

type Answer = { status?: number; body?: Uint8Array; reply?: object; error?: Error };

let requests: (HttpRequest & { action: string; form: URLSearchParams })[];
/** To the next requests. Without any, the backend reports success. */
let answers: Answer[];

beforeEach(() => {
  vi.useFakeTimers({ now: 1_700_000_000_000 });
  requests = [];
  answers = [];
  setStorage(memoryStore());
  setHost({
    ...original.host,
    async request(request) {
      const url = new URL(request.address);
      // A text body holds the form itself. Requests by GET and uploads of bytes carry their
      // parameters in the address, so the query is read instead.
      const text = typeof request.body === "string" ? request.body : url.search.slice(1);
      requests.push({ ...request, action: url.pathname.split("/").pop()!, form: new URLSearchParams(text) });
      // The answer is taken before the wait, so answers belong to requests in the order of
      // sending, not of completion.
      const { error, status = 200, reply = { code: 1000 }, body } = answers.shift() ?? {};
      // The delay keeps a request running for a while, which the tests of repeated and shared
      // requests depend on.
      await new Promise((resolve) => setTimeout(resolve, 100));
      if (error) throw error;
      // A given `body` wins over `reply`, which lets a test send bytes that can't be inflated or
      // parsed.
      return { status, body: body ?? deflated(JSON.stringify(reply)) };
    },
  });
  Object.assign(globalThis, {
    __IS_RELEASE__: false,
    __AGENT_CODE__: "agent",
    __CHANNEL_ID__: "3",
    __APP_VERSION__: "1.1.14",
    __SCRIPT_VERSION__: "202406133",
    LoadingConfig: {
      centerURL: service,
      reportStepURL: service,
      testCenterURL: service,
      logkey: "key",
      isOverseasGame: () => false,
    },
    AgentConfiger: {
      centerURL: service,
      loginURL: "https://backend.test/v1/login/",
      logkey: "key",
      getRealAgent: () => "agent",
      getRealGameId: () => "7",
    },
    SDKUtil: { getOsType: () => 3 },
  });
  PHPUtil.LoginModel = {
    unit_serverIdFromServer: 4,
    getUserName: () => "",
    getServerId: () => 4,
    getUnitServerId: () => 4,
    getServerVersion: () => 9,
    getMappingMD5: () => "1",
    updateServerList: vi.fn(),
    updateRecommendServer: vi.fn(),
  };
  // One test sets a player, who must not remain for the tests after it.
  PHPUtil.PlayerModel = undefined;
});

afterEach(async () => {
  // Requests and retries still waiting must end while the fake host is in place; otherwise they
  // could reach the next test.
  await vi.runAllTimersAsync();
  vi.useRealTimers();
  setHost(original.host);
  setStorage(original.storage);
});

/**
 * Sends one request, runs it to its end including retries, and returns the callbacks as a flat
 * list, such as `["success", reply]`. A callback called twice would make the list longer, so
 * comparing the whole list also proves that there was a single result.
 */
async function outcome(
  options: object = {},
  client: typeof HttpUtil | typeof LoadingHttpUtil = LoadingHttpUtil,
) {
  const calls: (WebReply | string)[] = [];
  client.send({
    ip: service,
    action: "ask",
    key: "key",
    params: {},
    onSuccess: (reply) => calls.push("success", reply),
    onFailed: (failure) => calls.push("failure", failure),
    ...options,
  });
  await vi.runAllTimersAsync();
  return calls;
}

test("the signature is the hash of the sorted parameters, escaped as the backend does it, followed by the key", () => {
  const params = {
    b: 0,
    c: "0",
    0: "zero",
    a_b: "x&y&z",
    a: " p q ",
    d: '"<"',
    e: "",
    f: true,
    n: null,
    u: "中",
  };
  // Neither signature covers `0`, `b`, `c`, `e` and `n`: the numeric name and the values 0, "0",
  // "" and null are left out. The boot client removes all spaces, so " p q " becomes "pq", while
  // the login client trims it to "p q". Just the first `&`, `"` and `<` of a value are escaped,
  // and the login client also turns the `&` of the first escape into `%26`.
  const boot = 'a=pq&a_b=x&amp;y&z&d=&quot;&lt;"&f=true&isDebug=1&u=中key';
  const login = 'a=p q&a_b=x%26amp;y&z&d=%26quot;&lt;"&f=true&u=中key';
  // The form holds more than is signed: `0=zero` and `c=0` are sent, whereas the number 0, the
  // empty text and null are missing here too.
  const form = "0=zero&a=%20p%20q%20&a_b=x%26y%26z&c=0&d=%22%3C%22&f=true&u=%E4%B8%AD";
  expect(HttpUtil.getFormatedURLData(params, "key").sign).toBe(`${form}&sign=${md5(login)}`);

  LoadingHttpUtil.send({ ip: service, action: "ask", key: "key", params });
  expect(requests[0].form.get("sign")).toBe(md5(boot));
  // Callers may use their object again, so the signature must not be left in it.
  expect(params).not.toHaveProperty("sign");
});

// Failures found on the client's side have the code -1 and a text for the player; a reply with
// another code than 1000 is passed on as it came. "null" is valid JSON but no usable reply, so it
// counts as wrong data.
test.each<[string, Answer, unknown]>([
  ["success, also as text", { reply: { code: "1000", data: 5 } }, ["success", { code: "1000", data: 5 }]],
  ["another code", { reply: { code: 1001 } }, ["failure", { code: 1001 }]],
  ["an HTTP error", { status: 404 }, ["failure", { code: -1, data: "状态错误404", status: 404 }]],
  ["no reply", { error: new Error("offline") }, ["failure", { code: -1, data: "网络错误" }]],
  ["a timeout", { error: new DOMException("", "TimeoutError") }, ["failure", { code: -1, data: "调用超时" }]],
  ["not deflated", { body: new Uint8Array(5) }, ["failure", { code: -1, data: "数据错误" }]],
  ["not JSON", { body: deflated("<html>") }, ["failure", { code: -1, data: "数据错误" }]],
  ["null", { body: deflated("null") }, ["failure", { code: -1, data: "数据错误" }]],
])("outcome: %s; afterwards the same URL can be requested again", async (_case, answer, expected) => {
  answers = [answer];
  expect(await outcome()).toEqual(expected);
  // The queue is empty by now, so this request gets the default success. It would be refused with
  // -2 if the failure before had left the URL marked as running.
  expect(await outcome()).toEqual(["success", { code: 1000 }]);
});

test("every try sends the same request, and only the last failure is reported", async () => {
  // `retryTimes: 3` means three tries in all, not three more after the first. The codes 1 and 2
  // are swallowed, and 3 reaches the caller.
  answers = [{ reply: { code: 1 } }, { reply: { code: 2 } }, { reply: { code: 3 } }];
  expect(await outcome({ retryTimes: 3, retryDelay: 50, params: { time: 5 } })).toEqual([
    "failure",
    { code: 3 },
  ]);
  // A set of equal bodies has one member, so parameters and signature did not change between the
  // tries.
  expect(new Set(requests.map(({ body }) => body)).size).toBe(1);
  expect(requests).toHaveLength(3);
});

test("a request is refused while the same one is running, unless repeats are allowed", async () => {
  // `outcome` sends before its first `await`, so this request is already running when the next
  // ones are made.
  const first = outcome();
  const refused: WebReply[] = [];
  const again = {
    ip: service,
    action: "ask",
    key: "key",
    params: {},
    onFailed: (it: WebReply) => refused.push(it),
  };
  LoadingHttpUtil.send(again);
  // The refusal arrives during the call itself, without any timer, and has its own code -2.
  expect(refused).toEqual([{ code: -2, reason: `The url is requesting:${service}ask` }]);
  LoadingHttpUtil.send({ ...again, filterRepeat: false });
  expect(await first).toEqual(["success", { code: 1000 }]);
  // These are the first request and the one with `filterRepeat: false`; the refused one never
  // reached the host.
  expect(requests).toHaveLength(2);
});

test("the login's HTTP client adds device data and can use version 2 of a service", async () => {
  await outcome({ service: "v2", isGet: 1, params: { a: 1 } }, HttpUtil);
  const [{ address, method, form }] = requests;
  // The service address contains "v1", which `service: "v2"` replaces. With `isGet` the parameters
  // move to the query, followed by the device data.
  expect(address).toMatch("https://backend.test/v2/client/ask?a=1&device");
  expect(method).toBe("GET");
  // The id is "D", the time in milliseconds and a random number. It is made once and then kept in
  // memory, so this relies on its having been made at the fake clock's starting time.
  expect(form.get("deviceId")).toMatch(/^D1700000000000\d+$/);
});

test("steps are reported one after the other, most of them once per device, and again after a failure", async () => {
  // Step 1 succeeds and step 2 fails; the steps after them get the default success.
  answers = [{}, { status: 500 }];
  for (const step of [1, 2, 1, 3, 19999, 19999]) LoadingPHPUtil.reportStep(step);
  // The other steps wait until the first report has been answered.
  expect(requests).toHaveLength(1);
  await vi.runAllTimersAsync();
  for (const step of [1, 2]) LoadingPHPUtil.reportStep(step);
  await vi.runAllTimersAsync();
  // The second 1 is dropped as already reported, but 19999 is sent both times. In the second round
  // 1 stays silent, and 2 is repeated because its report failed.
  expect(requests.map(({ form }) => form.get("step"))).toEqual(["1", "2", "3", "19999", "19999", "2"]);
});

test("a step's report includes the account only from the login on", async () => {
  LoadingPHPUtil.rpInfo.userName = "sun";
  LoadingPHPUtil.reportStep(55);
  LoadingPHPUtil.reportStep(56);
  await vi.runAllTimersAsync();
  // The name is known before both reports, so the step decides: 55 still goes out as "unknown1",
  // and 56 is the first of the two with the account.
  expect(requests.map(({ form }) => form.get("username"))).toEqual(["unknown1", "sun"]);
});

test("the version request includes the server version of the last reply", async () => {
  answers = [{ reply: { code: 1000, data: { serverVer: 7 } } }];
  const onSuccess = vi.fn();
  LoadingPHPUtil.getVersion(onSuccess);
  await vi.runAllTimersAsync();
  expect(onSuccess).toHaveBeenCalledExactlyOnceWith({ code: 1000, data: { serverVer: 7 } });
  LoadingPHPUtil.getVersion();
  // The first request has no `serverVer`, because no reply had named one yet.
  expect(requests.map(({ form }) => form.get("serverVer"))).toEqual([null, "7"]);
});

test("an error is reported once, and only by release builds", () => {
  LoadingPHPUtil.reportBug(BugInfoType.TS_ERROR, "seen while developing");
  globals.__IS_RELEASE__ = true;
  LoadingPHPUtil.reportBug(BugInfoType.TS_ERROR, "at 12:01", "same");
  LoadingPHPUtil.reportBug(BugInfoType.TS_ERROR, "at 12:02", "same");
  // The first report is dropped since the build is no release. The other two differ in their text
  // but share the third argument, which decides whether they are the same error. The form has
  // already been decoded once here, so the remaining `%20` shows that the text is escaped before
  // it enters the form.
  expect(requests.map(({ form }) => form.get("reportBug"))).toEqual(["at%2012:01"]);
});

test("half a surrogate pair at the end of a cut text breaks neither a request nor a report", () => {
  // `encodeURIComponent` throws on a lone surrogate. It has to be replaced first by U+FFFD, whose
  // UTF-8 bytes are EF BF BD.
  expect(HttpUtil.getFormatedURLData({ text: "山\ud83d" }, "key").sign).toMatch("text=%E5%B1%B1%EF%BF%BD&");
  globals.__IS_RELEASE__ = true;
  LoadingPHPUtil.reportBug(BugInfoType.TS_ERROR, "山\ud83d");
  expect(requests.map(({ form }) => form.get("reportBug"))).toEqual(["%E5%B1%B1%EF%BF%BD"]);
});

test("texts of players are masked if the platform objects, and only checked on platforms that require it", () => {
  const checkMsg = (text: string, onChecked: (answer: object) => void) =>
    onChecked({ ret: text === "good" ? 1 : 0 });
  Object.assign(globalThis, { SDKUtil: { checkMsg } });
  const results: string[] = [];
  for (const kind of [host.kind, "wechat"] as const) {
    setHost({ ...host, kind });
    for (const text of ["good", "bad"]) HttpUtil.checkWords(text, (checked) => results.push(checked));
  }
  // On the test's own host "bad" comes back unchanged although the check objects; on "wechat" it
  // is replaced by "*".
  expect(results).toEqual(["good", "bad", "good", "*"]);
});

test("a device's activation is reported until the backend has confirmed it", async () => {
  answers = [{ status: 500 }];
  for (let start = 0; start < 3; start++) {
    PHPUtil.deviceActivition();
    await vi.runAllTimersAsync();
  }
  // The first start fails and the second is confirmed, so the third sends nothing.
  expect(requests.map(({ action }) => action)).toEqual(["deviceActivation", "deviceActivation"]);
});

test("a platform login may name another platform than the build's", () => {
  PHPUtil.mvLogin({ platform: "other" });
  expect(requests[0].form.get("platform")).toBe("other");
});

test("requests for the server list while one is running share its reply", async () => {
  answers = [{ reply: { code: 1000, data: "list" } }];
  const received: unknown[] = [];
  const ask = () => PHPUtil.getServerList({ onSuccess: ({ data }) => received.push(data) });
  ask();
  ask();
  // The shared request is answered after 100 ms. The third call, at 500 ms, is still served from
  // that reply without a new request.
  await vi.advanceTimersByTimeAsync(500);
  ask();
  await vi.advanceTimersByTimeAsync(0);
  expect(received).toEqual(["list", "list", "list"]);
  expect(requests.filter(({ action }) => action === "get_server")).toHaveLength(1);
  // The login model has an empty user name here, and "aa" is sent in its place.
  expect(requests[0].form.get("username")).toBe("aa");
  // Three callers got the list, but the model was updated once, for the one request behind them.
  expect(PHPUtil.LoginModel.updateServerList).toHaveBeenCalledExactlyOnceWith("list");
  await vi.advanceTimersByTimeAsync(500);
  ask();
  // At 1000 ms the reply is too old to be shared, so a second request goes out.
  expect(requests.filter(({ action }) => action === "get_server")).toHaveLength(2);
});

test("after another account was typed, its server list is fetched separately, even if the first one is slow", async () => {
  vi.advanceTimersByTime(1000);
  answers = ["first", "second"].map((data) => ({ reply: { code: 1000, data } }));
  const received: unknown[] = [];
  for (const name of ["first", "second"]) {
    vi.spyOn(PHPUtil.LoginModel, "getUserName").mockReturnValue(name);
    PHPUtil.getServerList({ onSuccess: ({ data }) => received.push(data) });
  }
  await vi.advanceTimersByTimeAsync(100);
  expect(received).toEqual(["first", "second"]);
  // Both callers receive the list of their own account. The model gets just the second, since the
  // first no longer fits the typed name when it arrives.
  expect(PHPUtil.LoginModel.updateServerList).toHaveBeenCalledExactlyOnceWith("second");
});

test("a picture is uploaded with its report, which succeeds only if the backend says so", async () => {
  const onSuccess = vi.fn();
  const onFailed = vi.fn();
  const picture = Uint8Array.of(1, 2, 3);
  const commit = () =>
    PHPUtil.commitProblem({ title: "t", content: "c", path: picture, onSuccess, onFailed });
  // The first try gets no reply and the second is refused by the backend although the HTTP status
  // is 200; the third gets the default success.
  answers = [{ error: new Error("offline") }, { reply: { code: 1003, reason: "too large" } }];
  for (let i = 0; i < 3; i++) {
    commit();
    await vi.runAllTimersAsync();
  }
  expect(onFailed).toHaveBeenCalledTimes(2);
  expect(onSuccess).toHaveBeenCalledTimes(1);
  expect(requests[0].body).toBe(picture);
  // The picture takes up the whole body, so the sorted parameters and the signature travel in the
  // address.
  expect(requests[0].address).toMatch(/feedBack\?content=c&.*&title=t&.*&sign=[0-9a-f]{32}$/);
});

test("a player without combat power isn't reported yet", () => {
  const player = { userid: 1, username: "", sex: 1, level: 1, head: 1, createMS: 0, getStatByType: () => 0 };
  PHPUtil.PlayerModel = player;
  for (const combat of ["0", "1.20万", "350"]) {
    PHPUtil.PlayerRoleModel = { getShowCombat: () => combat };
    PHPUtil.updatePlayer();
  }
  // "0" means no combat power yet and is held back. "1.20万" is a shortened display text, not a
  // plain number, and must still count. The "350" directly after it isn't sent.
  expect(requests.map(({ form }) => form.get("combat"))).toEqual(["1.20万"]);
});
