/*
 * Checks that each kind of host is recognised by its globals and then behaves as the `Host`
 * interface promises. Most tests install a fake app under a global name, let `detectHost` wrap it,
 * and compare what the fake received or what the caller got back. The fakes also misbehave on
 * purpose: they throw, answer twice or don't answer at all.
 */
import { afterEach, expect, test, vi } from "vitest";
import { detectHost, type HostKind, host, setHost, setStorage, storage } from ".";
import { fakeHostApp } from "./testHostApp";

// Runs after a failed test too, so fake timers don't leak into the next one.
afterEach(() => vi.useRealTimers());

/**
 * The storage calls expected of apps that take plain arguments. Both reads are in the list because
 * the memory fallback only answers for changes that the app refused.
 */
const keys = [
  ["setStorageSync", "key", "value"],
  ["getStorageSync", "key"],
  ["removeStorageSync", "key"],
  ["getStorageSync", "key"],
];
/**
 * The same four calls for apps that take a single object.
 */
const records = [
  ["setStorageSync", { key: "key", data: "value" }],
  ["getStorageSync", { key: "key" }],
  ["removeStorageSync", { key: "key" }],
  ["getStorageSync", { key: "key" }],
];

// Each row has the kind, the global, the provider, the toast's text field, the clipboard call and
// the storage calls. Three rows share the global `qg`, so only the provider tells them apart;
// "OPPO" also shows that its case doesn't matter.
test.each<[HostKind, string, string | undefined, object, [string, object], unknown[]]>([
  ["wechat", "wx", undefined, { title: "hello" }, ["setClipboardData", { data: "text" }], keys],
  ["qq", "qq", undefined, { title: "hello" }, ["setClipboardData", { data: "text" }], keys],
  ["bytedance", "tt", undefined, { title: "hello" }, ["setClipboardData", { data: "text" }], keys],
  ["alipay", "my", undefined, { title: "hello" }, ["setClipboard", { text: "text" }], records],
  ["huawei", "qg", "huawei", { title: "hello" }, ["setClipboardData", { data: "text" }], records],
  ["oppo", "qg", "OPPO", { title: "hello" }, ["setClipboardData", { data: "text" }], records],
  ["vivo", "qg", "vivo", { message: "hello" }, ["setClipboardData", { text: "text" }], records],
])(
  "%s is recognised, and its functions are called with the names and arguments it expects",
  async (kind, global, provider, toast, copy, stores) => {
    const { calls } = fakeHostApp(global, {
      getProvider: () => provider,
      getLaunchOptionsSync: () => ({ query: { sgame: "1" } }),
      showToast: () => {},
      [copy[0]]: {},
    });
    // Kept as values, because the imported bindings change with `setHost`.
    const [browser, pageStorage] = [host, storage];
    setHost(detectHost());
    expect(host.kind).toBe(kind);
    expect(host.query).toEqual({ sgame: "1" });

    // Emptied in place, so that the comparison below starts with the toast and leaves out whatever
    // detection has called.
    calls.length = 0;
    host.toast!("hello");
    expect(await host.copyText("text")).toBe(true);
    storage.setItem("key", "value");
    expect(storage.getItem("key")).toBe("value");
    storage.removeItem("key");
    expect(storage.getItem("key")).toBeNull();
    expect(calls).toEqual([["showToast", { ...toast, icon: "none", duration: 2000 }], copy, ...stores]);
    // The browser host has no storage of its own, so `setHost` alone would leave the app's storage
    // in use.
    setHost(browser);
    setStorage(pageStorage);
  },
);

test("what a function of the app throws counts as its failure, and each call is answered once", () => {
  const consoleError = vi.spyOn(console, "error").mockReturnValue();
  fakeHostApp("wx", {
    setKeepScreenOn() {
      throw new Error("too old");
    },
    // Three answers and then an exception: only the first "done" may reach the caller, although
    // the exception is passed to `fail` as well.
    addShortcut({ success, fail }: { success(): void; fail(): void }) {
      for (const answer of [success, success, fail]) answer();
      throw new Error("too late");
    },
    authorize() {
      throw new Error("not allowed");
    },
  });
  const { app, keepScreenOn } = detectHost();
  keepScreenOn!();
  const answers: unknown[] = [];
  const callbacks = {
    success: () => answers.push("done"),
    fail: (error: unknown) => answers.push(String(error)),
  };
  app!.addShortcut!(callbacks);
  app!.authorize!({ scope: "club", ...callbacks });
  expect(answers).toEqual(["done", "Error: not allowed"]);
  // One report for each function that threw, even for `addShortcut`, whose exception came after
  // its answer.
  expect(consoleError).toHaveBeenCalledTimes(3);
  // A function that the app lacks stays undefined, so callers can still test for its existence.
  expect(app!.openSetting).toBeUndefined();
  consoleError.mockRestore();
});

test("a page without a host app counts as an ordinary browser", () => {
  expect(detectHost().kind).toBe("browser");
});

test("a native shell is called with class, method and signature", () => {
  const callStatic = vi.fn();
  globalThis.nativeShell = { os: "android", callStatic };
  const shell = detectHost();
  // Cleared before the checks, because `detectHost` looks for a shell first and would find this
  // one in later tests. The host already created keeps working without the global.
  globalThis.nativeShell = undefined;
  shell.callNative!("org/Shell", "open", "(I)V", 5);
  expect(shell.kind).toBe("android");
  expect(callStatic).toHaveBeenCalledWith("org/Shell", "open", "(I)V", 5);
});

test("an app's requests return bytes, and always settle", async () => {
  vi.useFakeTimers();
  const abort = vi.fn();
  // Set anew before each request, to choose how the app answers; while undefined, the app stays
  // silent.
  let respond: ((options: any) => void) | undefined;
  const { calls } = fakeHostApp("wx", {
    request(options: any) {
      respond?.(options);
      return { abort };
    },
  });
  const { request } = detectHost();
  // A view of bytes 1 and 2 within a buffer of four. If the whole buffer were sent, the echoed
  // response would have four bytes instead of [1, 2].
  const body = new Uint8Array([0, 1, 2, 3]).subarray(1, 3);

  // Echoes what was sent. The status 404 must resolve, since any response counts as one.
  respond = ({ success, data }) => success({ statusCode: 404, data });
  expect(await request({ address: "https://a", method: "POST", headers: { a: "b" }, body })).toEqual({
    status: 404,
    body: new Uint8Array([1, 2]),
  });
  expect(calls.at(-1)![1]).toMatchObject({ url: "https://a", method: "POST", header: { a: "b" } });

  respond = ({ fail }) => fail({ errMsg: "request:fail refused" });
  await expect(request({ address: "https://a" })).rejects.toThrow("refused");
  // Only the word "timeout" differs from the failure above, and it must lead to the error name
  // that callers check.
  respond = ({ fail }) => fail({ errMsg: "request:fail timeout" });
  await expect(request({ address: "https://a" })).rejects.toMatchObject({ name: "TimeoutError" });

  respond = undefined;
  // The expectation is attached before the clock moves, so the rejection never goes unhandled. The
  // request must set its timer before it first waits, or advancing the clock would miss it.
  const unanswered = expect(request({ address: "https://a", timeout: 100 })).rejects.toMatchObject({
    name: "TimeoutError",
  });
  vi.advanceTimersByTime(100);
  await unanswered;
  // Only the unanswered request was aborted, not the three that the app had settled.
  expect(abort).toHaveBeenCalledOnce();
});

test("an app's socket has the same states as a standard WebSocket", () => {
  // The callbacks that the socket registers with the app, by event, so that the test can fire them
  // itself.
  const listeners: Record<string, (event?: any) => void> = {};
  const listen = (name: string) => (callback: () => void) => (listeners[name] = callback);
  const sent: ArrayBuffer[] = [];
  fakeHostApp("my", {
    connectSocket: () => ({
      onOpen: listen("open"),
      onMessage: listen("message"),
      onError: listen("error"),
      onClose: listen("close"),
      send: ({ data }: { data: ArrayBuffer }) => sent.push(data),
      // Reports the closing at once, while `close` is still running.
      close: () => listeners.close!(),
    }),
  });
  const socket = detectHost().openSocket("wss://game");
  const events: unknown[] = [];
  socket.onopen = () => events.push(["open", socket.readyState]);
  socket.onmessage = (data) => events.push(data);
  socket.onclose = () => events.push(["close", socket.readyState]);
  expect(socket.readyState).toBe(0);
  listeners.open!();
  // Again a view: only bytes 2 and 3 may be sent, in a buffer of exactly that length.
  socket.send(new Uint8Array([1, 2, 3]).subarray(1));
  listeners.message!({ data: new Uint8Array([4]).buffer });
  // The bytes may also come wrapped in a second object; both forms must arrive as a plain
  // `Uint8Array`.
  listeners.message!({ data: { data: new Uint8Array([5]).buffer, isBuffer: true } });
  socket.close();
  // The state has already changed when a callback runs: 1 in `onopen`, 3 in `onclose`.
  expect(events).toEqual([["open", 1], new Uint8Array([4]), new Uint8Array([5]), ["close", 3]]);
  expect(sent).toEqual([new Uint8Array([2, 3]).buffer]);
});

test("an app's socket whose functions throw can still be closed", () => {
  const consoleError = vi.spyOn(console, "error").mockReturnValue();
  // Drops the callbacks, so no event ever reaches the socket.
  const listen = () => {};
  const fail = () => {
    throw new Error("not connected");
  };
  fakeHostApp("my", {
    connectSocket: () => ({
      onOpen: listen,
      onMessage: listen,
      onError: listen,
      onClose: listen,
      send: fail,
      close: fail,
    }),
  });
  const socket = detectHost().openSocket("wss://game");
  socket.send(new Uint8Array([1]));
  socket.close();
  // Closing, not closed: the app's `close` threw and no close event followed, yet the state has
  // moved on from 0.
  expect(socket.readyState).toBe(2);
  // One report for `send` and one for `close`; neither exception reaches the caller.
  expect(consoleError).toHaveBeenCalledTimes(2);
  consoleError.mockRestore();
});
