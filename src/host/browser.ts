import type { Host, HttpRequest, HttpResponse, KeyPress, Socket } from "./Host";

export const browserHost: Host = {
  kind: "browser",
  query: Object.fromEntries(new URLSearchParams(globalThis.location?.search ?? "")),
  userAgent: globalThis.navigator?.userAgent ?? "",
  hoursFromUtc: globalThis.document && (() => -new Date().getTimezoneOffset() / 60),
  request,
  reportsProgress: true,
  openSocket,
  yieldToMain: globalThis.document && yieldToMain,
  restart: () => location.reload(),
  openAddress: (address) => void open(address, "_blank", "noopener,noreferrer"),
  copyText,
  pickPicture: globalThis.document && pickPicture,
  vibrate: () => void navigator.vibrate?.(30),
  onBack: globalThis.document && onBack,
  exitOnNextBack: () => {
    mayLeave = true;
  },
  onKey: globalThis.document && onKey,
};

async function request({
  address,
  method = "GET",
  headers,
  body: sent,
  timeout,
  ignoresCache,
  onProgress,
  abortWhen,
}: HttpRequest): Promise<HttpResponse> {
  // Starting a request is slow, and a window sends many at once: let the browser draw in between.
  await browserHost.yieldToMain?.();
  const abortController = new AbortController();
  // Not given to `abort` as its reason: browsers older than 2022 ignore that.
  let timeoutError: DOMException | undefined;
  const onTimeout = () => {
    timeoutError = new DOMException(`${address}: no answer in time`, "TimeoutError");
    abortController.abort();
  };
  const timer = timeout ? setTimeout(onTimeout, timeout) : undefined;
  void abortWhen?.then(() => abortController.abort());
  try {
    const response = await fetch(address, {
      method,
      headers,
      body: sent as BodyInit,
      cache: ignoresCache ? "reload" : "default",
      signal: abortController.signal,
    });
    const body = onProgress
      ? await readInParts(response, onProgress)
      : new Uint8Array(await response.arrayBuffer());
    return { status: response.status, body };
  } catch (error) {
    throw timeoutError ?? error;
  } finally {
    clearTimeout(timer);
  }
}

async function readInParts(response: Response, onProgress: NonNullable<HttpRequest["onProgress"]>) {
  const total = Number(response.headers.get("content-length")) || 0;
  // `total` is the compressed size: the unpacked content may be larger.
  let buffer = new Uint8Array(total);
  let received = 0;
  onProgress(received, total);
  for (const reader = response.body?.getReader(); reader; ) {
    const { done, value } = await reader.read();
    if (done) break;
    if (received + value.length > buffer.length) {
      const larger = new Uint8Array(2 * (received + value.length));
      larger.set(buffer);
      buffer = larger;
    }
    buffer.set(value, received);
    received += value.length;
    onProgress(received, total, buffer.subarray(0, received));
  }
  return received === buffer.length ? buffer : buffer.slice(0, received);
}

/** If the browser needs longer than `SLOW_FRAME_MS` to draw, the client then works for `WORK_SLICE_MS` on end. */
const SLOW_FRAME_MS = 50;
const WORK_SLICE_MS = 30;
let sliceEnd = 0;
let lastYield = Promise.resolve();

/** Several waiting callers continue in the order in which they called. */
function yieldToMain(unseenFor = 0) {
  lastYield = lastYield.then(() => beginSlice(unseenFor));
  return lastYield;
}

async function beginSlice(unseenFor: number) {
  const calledAt = performance.now();
  if (calledAt < sliceEnd) return;
  await (globalThis.scheduler?.postTask(() => {}) ?? nextMessage());
  const now = performance.now();
  sliceEnd = now + Math.max(unseenFor, now - calledAt > SLOW_FRAME_MS ? WORK_SLICE_MS : 0);
}

/**
 * A message and not a timer: in WebKit, timers go before what has arrived from the game server, which would have to
 * wait for as long as the client is busy.
 */
function nextMessage() {
  return new Promise<void>((resolve) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => {
      port1.close();
      resolve();
    };
    port2.postMessage(undefined);
  });
}

async function copyText(text: string) {
  try {
    await navigator.clipboard.writeText(text);
    return true;
  } catch {
    return copyByCommand(text);
  }
}

/** Also works on pages without https, where `navigator.clipboard` is missing. */
function copyByCommand(text: string) {
  let isCopied = false;
  const fill = (event: ClipboardEvent) => {
    event.clipboardData?.setData("text/plain", text);
    event.preventDefault();
    isCopied = true;
  };
  document.addEventListener("copy", fill);
  document.execCommand("copy");
  document.removeEventListener("copy", fill);
  return isCopied;
}

function pickPicture() {
  return new Promise<{ type: string; bytes: Uint8Array }>((resolve) => {
    const input = Object.assign(document.createElement("input"), { type: "file", accept: "image/*" });
    input.onchange = async () => {
      const [file] = input.files ?? [];
      if (file) resolve({ type: file.type, bytes: new Uint8Array(await file.arrayBuffer()) });
    };
    input.click();
  });
}

/** Set by `exitOnNextBack` while the callback of `onBack` runs. */
let mayLeave = false;
const EXIT_WINDOW_MS = 3000;
/** This many quick "back" in a row don't leave the game. */
const MAX_ENTRIES = 5;

/**
 * Adds entries to the browser's history, so that "back" calls `callback` and doesn't leave the page. After that the
 * client returns to the last entry. If it had nothing to close, it first waits at the page's own entry for
 * `EXIT_WINDOW_MS`, in which a second "back" leaves the page. Entries are added one by one at the player's taps,
 * because browsers skip those at which the user did nothing.
 */
function onBack(callback: () => void) {
  /** The page's own entry is 0. In tabs that an earlier version has opened, the next one is marked `isInside`. */
  const here = () => Number(history.state?.entry ?? history.state?.isInside ?? 0);
  let last = here();
  let expected = last;
  const goTo = (entry: number) => {
    expected = entry;
    if (entry !== here()) history.go(entry - here());
  };
  document.addEventListener("pointerup", () => {
    if (here() === MAX_ENTRIES) return;
    last = expected = here() + 1;
    history.pushState({ entry: last }, "");
  });
  addEventListener("popstate", () => {
    const isBack = here() < expected;
    expected = here();
    if (!isBack) return;
    mayLeave = false;
    callback();
    if (mayLeave) {
      goTo(0);
      setTimeout(() => goTo(last), EXIT_WINDOW_MS);
    } else goTo(last);
  });
}

function onKey(listener: (press: KeyPress) => boolean) {
  const onKeyDown = (event: KeyboardEvent) => {
    const { key, altKey: alt, ctrlKey: ctrl } = event;
    if (listener({ key, alt, ctrl })) event.preventDefault();
  };
  document.addEventListener("keydown", onKeyDown);
  return () => document.removeEventListener("keydown", onKeyDown);
}

function openSocket(address: string): Socket {
  const webSocket = new WebSocket(address);
  webSocket.binaryType = "arraybuffer";
  const socket: Socket = {
    get readyState() {
      return webSocket.readyState as Socket["readyState"];
    },
    onopen: null,
    onmessage: null,
    onerror: null,
    onclose: null,
    send: (data) => webSocket.send(data as Uint8Array<ArrayBuffer> | string),
    close: () => webSocket.close(),
  };
  webSocket.onopen = () => socket.onopen?.();
  webSocket.onmessage = ({ data }) => {
    if (typeof data === "string") socket.ontext?.(data);
    else socket.onmessage?.(new Uint8Array(data));
  };
  webSocket.onerror = () => socket.onerror?.();
  webSocket.onclose = () => socket.onclose?.();
  return socket;
}
