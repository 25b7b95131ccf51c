/*
 * Checks the start-up helpers through their results: start parameters, page address, content
 * folders, backend address, the space for a notch, and settings kept by the host. The tests with
 * tables run one function over inputs and expected results, while the last one follows a single
 * store through its whole life. Page address, host, timers and `Agent` are shared by the whole
 * module, so tests replace them and the replacements are undone after each test.
 */
import { afterEach, expect, onTestFinished, test, vi } from "vitest";
import { type HostKind, host, memoryStore, setHost, setStorage, storage } from "#host";
import { AppConfig, readParameter } from "../main/AppConfig";
import { globals } from "../main/globals";
import { Agent } from "./Agent";
import { contentAddresses } from "./contentAddresses";
import { LoadingConfig } from "./LoadingConfig";
import { notchHeight } from "./notchHeight";
import { SdkStorageUtil } from "./SdkStorageUtil";

/**
 * A copy taken while the module loads, before any test changes the flags, so that `afterEach` has
 * the initial values to write back.
 */
const build = { ...Agent };

afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
  vi.restoreAllMocks();
  Object.assign(Agent, build);
});

// An ampersand encoded as `%26` still separates parameters, and text encoded twice is decoded
// twice. A lone `%` is no valid escape, and the value must then come back as it was instead of
// throwing.
test.each([
  ["a", "https://x/?a=1&b=2", "1"],
  ["b", "https://x/?a=1%26b=2", "2"],
  ["a", "https://x/?a=%25E4%25BA%2591", "云"],
  ["a", "https://x/?a=%E4%BA%91#b", "云"],
  ["a", "https://x/?a=100%", "100%"],
  ["a", "https://x/?a=&b=2", null],
  ["a", "https://x/?aa=1", null],
])("the start parameter %s in the address %s is %s", (name, address, value) => {
  expect(readParameter(address, name)).toBe(value);
});

test("without a page address, start parameters come from the host app; empty ones count as missing", () => {
  vi.stubGlobal("location", undefined);
  const original = host;
  onTestFinished(() => setHost(original));
  setHost({ ...original, query: { agentCode: "", onSale: "1" } });
  expect(["agentCode", "onSale", "ver"].map(AppConfig.getUrlParam)).toEqual([null, "1", null]);
});

// Only the address's own scheme and host count: the second page carries an https address in the
// local network as a parameter, and is neither.
test.each([
  ["https://x/", true, false],
  ["http://x/?back=https://192.168.0.1/", false, false],
  ["http://192.168.0.1:8080/", false, true],
])("the page %s is secure: %s; in the local network: %s", (href, isSecure, isLocal) => {
  vi.stubGlobal("location", { href });
  expect([AppConfig.isHttps(), AppConfig.isIntranet]).toEqual([isSecure, isLocal]);
});

const labels = { contentHost: "cdn-", reviewContentHost: "cdn-review-" };

// The slash at the end of `resUrl` yields an empty last piece. So dropping two pieces removes only
// `c/`, and dropping three removes `b/c/` before `GameAssets/` is added.
test.each([
  [{ resUrl: "https://cdn-x/a/b/c/" }, true, "https://cdn-x/a/b/", "https://cdn-x/a/GameAssets/"],
  [{ resUrl: "http://cdn-x/a/b/c/" }, true, "https://cdn-x/a/b/", "https://cdn-x/a/GameAssets/"],
  [
    { resUrl: "https://cdn-x/a/b/c/", verifyApp: 1 },
    true,
    "https://cdn-review-x/a/b/",
    "https://cdn-review-x/a/GameAssets/",
  ],
  [{ resUrl: "http://x/a/b/c/" }, false, "http://x/a/b/", "http://x/a/GameAssets/"],
  [
    { resUrl: "https://cdn-x/a/b/c/", verifyApp: 3 },
    true,
    "https://cdn-review-x/a/b/",
    "https://cdn-review-x/a/GameAssets/",
  ],
])("the content folders for the version record %o, on a secure page %s", (record, isHttps, lists, files) => {
  expect(contentAddresses(record, isHttps, labels)).toEqual({ lists, files });
});

test.each([
  ["a development build", false, "https://evil.example", "https://evil.example/v1/client/"],
  ["a release build", true, "https://evil.example", "https://api-p7.furnace-and-heroes.example/v1/client/"],
  [
    "a release build",
    true,
    "test.furnace-and-heroes.example",
    "https://api-p7.test.furnace-and-heroes.example/v1/client/",
  ],
])("%s (%s) with ?forceUrl=%s sends requests to %s", (_build, isRelease, domain, centerURL) => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  vi.stubGlobal("location", { href: `https://x/?forceUrl=${domain}`, origin: "https://x" });
  // The flags must be set before `initUrls`, whose result is expected to depend on them.
  Agent.isSDKLogin = isRelease;
  Agent.isTestApi = !isRelease;
  LoadingConfig.initUrls();
  expect(LoadingConfig.centerURL).toBe(centerURL);
  expect(globals.__IS_RELEASE__).toBe(isRelease);
});

// With the button at 50 of 800, its place is 50 / 800 * 1280 = 80 units; 10 less on iOS gives 70,
// 13 less elsewhere gives 67. Without a button the default of 80 stays.
test.each<[string, HostKind, object, number]>([
  ["any device", "browser", {}, 80],
  ["an iPhone", "wechat", { button: { top: 50 }, system: { platform: "ios", screenHeight: 800 } }, 70],
  [
    "another phone",
    "wechat",
    { button: { top: 50 }, system: { platform: "android", screenHeight: 800 } },
    67,
  ],
  ["an old app without these functions", "wechat", { system: { platform: "ios" } }, 80],
])("`notchHeight` returns the height to leave free on %s", (_case, kind, device, height) => {
  const { button, system } = device as Record<string, object | undefined>;
  const app = { getMenuButtonBoundingClientRect: () => button, getSystemInfoSync: () => system };
  const original = host;
  onTestFinished(() => setHost(original));
  setHost({ ...original, kind, app: app as never });
  expect(notchHeight()).toBe(height);
});

test("settings are kept in the host's own storage, including those written before it was ready", () => {
  vi.useFakeTimers();
  const page = memoryStore();
  page.setItem("old", "page");
  const [original, restart] = [host, vi.fn()];
  onTestFinished(() => setHost(original));
  // Has to precede `init`, which picks up the current `restart` and wraps it; the page's storage
  // is likewise picked up there.
  setHost({ ...original, restart });
  setStorage(page);
  const saved: string[] = [];
  let answer: (text: string) => void = () => {};
  // Keeps the callback instead of calling it, so the test decides when the host delivers its
  // record.
  vi.stubGlobal("sdkGetStorage", (_key: string, callback: typeof answer) => (answer = callback));
  vi.stubGlobal("sdkSetStorage", (_key: string, text: string) => saved.push(text));

  SdkStorageUtil.init();
  expect(storage.getItem("old")).toBe("page");
  storage.setItem("a", "new");
  storage.removeItem("gone");
  answer(JSON.stringify({ a: "host", b: "host", gone: "host" }));
  // No timer has advanced: the merged record is saved at once because there were changes before
  // the answer. The newer `a` wins, and the removal of `gone` outlasts the host's copy.
  expect(saved.map((text) => JSON.parse(text))).toEqual([{ a: "new", b: "host" }]);
  // Once the host has answered, the page's storage is no longer consulted, so `old` is gone
  // although the page still has it.
  expect([storage.getItem("b"), storage.getItem("old")]).toEqual(["host", null]);

  // Each change starts the delay of 2000 ms again, and the fake clock stands still meanwhile, so
  // eleven changes lead to one save.
  for (let i = 0; i < 10; i++) storage.setItem(`key${i}`, "x");
  storage.removeItem("b");
  vi.advanceTimersByTime(1999);
  expect(saved).toHaveLength(1);
  vi.advanceTimersByTime(1);
  expect(saved).toHaveLength(2);
  expect(Object.keys(JSON.parse(saved[1]!))).not.toContain("b");
  // Writing the value that is already there schedules no save.
  storage.setItem("a", "new");
  vi.advanceTimersByTime(9000);
  expect(saved).toHaveLength(2);

  storage.setItem("changeServer", "5");
  // Saves without waiting for the delay, then calls the original `restart`.
  host.restart();
  expect(JSON.parse(saved[2]!)).toMatchObject({ changeServer: "5" });
  expect(restart).toHaveBeenCalledOnce();
});
