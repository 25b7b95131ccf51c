/*
 * Builds a Host from the functions of a mini-game app. The traits supply what differs between
 * apps, such as argument names and the shape of storage calls, while the optional functions decide
 * whether a feature exists, does nothing or falls back to the browser's own means. Calls that
 * answer through callbacks become promises, and the app's socket task is wrapped in an object with
 * a readyState and handler fields. Outgoing bytes pass through bufferOf first, both for requests
 * and for sockets.
 */
import { type Guarded, guarded } from "./guarded";
import type { Host, HttpRequest, HttpResponse, KeyValueStorage, Socket } from "./Host";
import type { MiniGameAppApi } from "./MiniGameAppApi";
import type { MiniGameApp } from "./miniGameApps";

/** These functions are nearly the same in all apps. */
interface AppFunctions extends MiniGameAppApi {
  request(options: Record<string, unknown>): { abort?(): void } | undefined;
  connectSocket(options: { url: string; multiple: boolean }): SocketTask;
  showToast(options: Record<string, unknown>): void;
  chooseImage?(options: Record<string, unknown>): void;
  getFileSystemManager?(): { readFileSync(path: string): ArrayBuffer };
  setStorageSync?(...args: unknown[]): void;
  removeStorageSync?(...args: unknown[]): void;
}

interface SocketTask {
  onOpen(callback: () => void): void;
  onMessage(callback: (message: { data: any }) => void): void;
  onError(callback: () => void): void;
  onClose(callback: () => void): void;
  send(options: { data: ArrayBuffer | string; isBuffer: boolean }): void;
  close(options: object): void;
}

const TOAST_MS = 2000;
const MAX_REQUEST_MS = 60_000;

export function miniGameHost(traits: MiniGameApp, functions: AppFunctions): Host {
  const app = guarded(functions);
  return {
    kind: traits.kind,
    app,
    query: app.getLaunchOptionsSync?.()?.query ?? {},
    userAgent: globalThis.navigator?.userAgent ?? "",
    // getTimezoneOffset counts minutes and is negative east of UTC, hence the sign: -480 becomes
    // 8.
    hoursFromUtc: () => -new Date().getTimezoneOffset() / 60,
    storage: app.getStorageSync && storageOf(functions, traits.storesRecords),
    request: (request) => send(app, request),
    openSocket: (address) => openSocket(functions, address),
    // Resolves in a new timer task rather than a microtask, so events that are already waiting get
    // their turn first.
    yieldToMain: () => new Promise((resolve) => setTimeout(resolve)),
    restart() {
      if (app.restartMiniProgramSync) app.restartMiniProgramSync();
      else if (app.restartMiniProgram) app.restartMiniProgram({});
      else location.reload();
    },
    openAddress(address) {
      if (app.navigateTo) app.navigateTo({ url: address });
      else globalThis.open?.(address, "_blank", "noopener,noreferrer");
    },
    // The traits name both the function and its text option, so vivo gets setClipboardData({ text
    // }) and alipay setClipboard({ text }). A failure resolves to false instead of rejecting.
    copyText(text) {
      const [method, argument] = traits.copy;
      const copy = (app as unknown as Record<typeof method, (options: object) => void>)[method];
      return new Promise((resolve) =>
        copy.call(app, { [argument]: text, success: () => resolve(true), fail: () => resolve(false) }),
      );
    },
    pickPicture: app.chooseImage && app.getFileSystemManager && (() => pickPicture(app)),
    vibrate: () => app.vibrateLong?.({}),
    keepScreenOn() {
      const keepOn = () => app.setKeepScreenOn?.({ keepScreenOn: true });
      keepOn();
      app.onShow?.(keepOn); // The app stops this when it goes to the background.
    },
    toast: (text) => app.showToast({ [traits.toast]: text, icon: "none", duration: TOAST_MS }),
    onNetworkLost: (callback) =>
      app.onNetworkStatusChange?.(({ isConnected }) => {
        // The app reports regained connections through the same event, and those are ignored here.
        if (!isConnected) callback();
      }),
  };
}

/**
 * Resolves only once the chosen file has been read. A failed choice is logged and leaves the
 * promise pending, so code after an await doesn't run then.
 */
function pickPicture(app: Guarded<AppFunctions>) {
  return new Promise<{ type: string; bytes: Uint8Array }>((resolve) =>
    app.chooseImage?.({
      count: 1,
      sizeType: ["compressed"],
      sourceType: ["album"],
      success({ tempFilePaths: [path] }: { tempFilePaths: [string] }) {
        const file = app.getFileSystemManager?.()?.readFileSync(path);
        if (file) resolve({ type: "image/jpeg", bytes: new Uint8Array(file) });
      },
      fail: (error: unknown) => console.warn(error),
    }),
  );
}

function storageOf(app: AppFunctions, storesRecords = false): KeyValueStorage {
  // Apps that store records expect { key } where others expect the bare key. The cast only
  // satisfies the shared signature.
  const target = (key: string) => (storesRecords ? { key } : key) as string;
  return {
    getItem(key) {
      const found = app.getStorageSync!(target(key));
      // Record apps answer with { data }, others with the value itself. For "abc" there is no data
      // member, so the string is used; for { data: null } the object is left over, fails the
      // string check below and gives null.
      const text = found?.data ?? found;
      // Some apps answer "" for a missing key, so a stored empty string also reads as null.
      return typeof text === "string" && text !== "" ? text : null;
    },
    setItem(key, value) {
      if (storesRecords) app.setStorageSync?.({ key, data: value });
      else app.setStorageSync?.(key, value);
    },
    removeItem: (key) => app.removeStorageSync?.(target(key)),
  };
}

function send(
  app: Guarded<AppFunctions>,
  { address, method = "GET", headers = {}, body, timeout, onProgress, abortWhen }: HttpRequest,
) {
  return new Promise<HttpResponse>((resolve, reject) => {
    let task: { abort?(): void } | undefined;
    const timer = setTimeout(() => {
      // Rejects before aborting, so the error stays a timeout even if the abort makes the app call
      // fail as well: a promise ignores later rejections.
      fail("timeout");
      task?.abort?.();
    }, timeout ?? MAX_REQUEST_MS);
    // This only aborts. The promise is then settled by the app's own callback, or by the timer at
    // the latest.
    void abortWhen?.then(() => task?.abort?.());
    const fail = (reason: unknown) => {
      clearTimeout(timer);
      const text = String((reason as { errMsg?: string })?.errMsg ?? reason);
      // The name is taken from the message: "request:fail timeout" gives a TimeoutError,
      // "request:fail" a NetworkError.
      const name = /time ?out/i.test(text) ? "TimeoutError" : "NetworkError";
      reject(Object.assign(new Error(text), { name }));
    };
    task = app.request({
      url: address,
      method,
      // The host apps name some options differently, so pass them under all names.
      header: headers,
      headers,
      responseType: "arraybuffer",
      dataType: "arraybuffer",
      data: body instanceof Uint8Array ? bufferOf(body) : body,
      success(response: { statusCode?: number; status?: number; data: ArrayBuffer }) {
        clearTimeout(timer);
        const bytes = new Uint8Array(response.data);
        // The body arrives in one piece, so progress is reported once, as complete.
        onProgress?.(bytes.length, bytes.length);
        resolve({ status: response.statusCode ?? response.status ?? 200, body: bytes });
      },
      fail,
    });
  });
}

function openSocket(app: AppFunctions, address: string): Socket {
  const task = guarded(app.connectSocket({ url: address, multiple: true }));
  // Counts as in WebSocket: 0 connecting, 1 open, 2 closing, 3 closed.
  let readyState: Socket["readyState"] = 0;
  const socket: Socket = {
    get readyState() {
      return readyState;
    },
    onopen: null,
    onmessage: null,
    onerror: null,
    onclose: null,
    send(data) {
      const isBuffer = typeof data !== "string";
      task.send({ data: isBuffer ? bufferOf(data) : data, isBuffer });
    },
    close() {
      // A socket that is already closed stays at 3 instead of going back to 2.
      if (readyState < 2) readyState = 2;
      task.close({});
    },
  };
  task.onOpen(() => {
    readyState = 1;
    socket.onopen?.();
  });
  task.onMessage(({ data }) => {
    if (typeof data === "string") socket.ontext?.(data);
    // One of the host apps wraps the bytes in another `data` object.
    else socket.onmessage?.(new Uint8Array(data.data ?? data));
  });
  task.onError(() => socket.onerror?.());
  task.onClose(() => {
    readyState = 3;
    socket.onclose?.();
  });
  return socket;
}

/** The array may be a part of a larger buffer. */
function bufferOf(bytes: Uint8Array) {
  // slice copies just the bytes of the view. For 4 bytes inside a buffer of 1024, the result has 4
  // bytes, whereas bytes.buffer would hand over all 1024.
  return bytes.slice().buffer as ArrayBuffer;
}
