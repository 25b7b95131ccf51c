import type { Guarded } from "./guarded";
import type { MiniGameAppApi } from "./MiniGameAppApi";

/** What the client needs from the device or app it runs in: a browser, a native app or an app for mini-games. */
export interface Host {
  readonly kind: HostKind;
  /** Start parameters: the query of the page's address, or the host app's launch options. */
  readonly query: Readonly<Record<string, string>>;
  readonly userAgent: string;
  /** Including summer time. Missing if the client runs in Node. */
  hoursFromUtc?(): number;
  request(request: HttpRequest): Promise<HttpResponse>;
  /** `onProgress` is called while bytes arrive, not only at the end. */
  readonly reportsProgress?: boolean;
  openSocket(address: string): Socket;
  /**
   * Lets the browser draw a frame if one is due. `unseenFor`: milliseconds for which it needn't draw after that,
   * because the work isn't visible yet.
   */
  yieldToMain?(unseenFor?: number): Promise<void>;
  restart(): void;
  openAddress(address: string): void;
  copyText(text: string): Promise<boolean>;
  /** Never settles if the player chooses none. */
  pickPicture?(): Promise<{ type: string; bytes: Uint8Array }>;
  vibrate?(): void;
  keepScreenOn?(): void;
  /** Shown by the host app, so it also works before the game is loaded. */
  toast?(text: string): void;
  onNetworkLost?(callback: () => void): void;
  /** The device's back key. Missing if the host app handles it itself. */
  onBack?(callback: () => void): void;
  /** Called when the client has nothing left to close: pressing the back key again soon then leaves the client. */
  exitOnNextBack?(): void;
  /**
   * Keys that are pressed outside text fields. A listener that returns true has handled the key, and the browser's
   * default action is prevented. Returns a function that removes the listener.
   */
  onKey?(listener: (press: KeyPress) => boolean): () => void;
  /** Used in place of the page's `localStorage`. */
  readonly storage?: KeyValueStorage;
  readonly app?: Guarded<MiniGameAppApi>;
  /** A browser simulates the host app, for developers. Then the client doesn't insist on https. */
  readonly isSimulated?: boolean;
  /** Returns whether it succeeded. */
  callNative?(className: string, method: string, ...args: (string | number)[]): boolean;
}

export type HostKind =
  "browser" | "ios" | "android" | "wechat" | "alipay" | "bytedance" | "huawei" | "vivo" | "oppo" | "qq";

export interface KeyPress {
  /** The character, or a name such as "F1" or "Escape". */
  key: string;
  alt: boolean;
  ctrl: boolean;
}

export interface HttpRequest {
  address: string;
  method?: "GET" | "POST";
  headers?: Record<string, string>;
  body?: string | Uint8Array;
  /** Milliseconds. Without it the host's own limit applies. */
  timeout?: number;
  /** The copy in the browser's cache is damaged, and is replaced. */
  ignoresCache?: boolean;
  /**
   * `body`: what has arrived so far; undefined before the first part, or if the host only delivers the whole body at
   * the end.
   */
  onProgress?(received: number, total: number, body?: Uint8Array): void;
  /** When this promise resolves, the response is no longer needed, and the host may abort the request. */
  abortWhen?: Promise<void>;
}

/**
 * Any response of a server, also with an error status. Without a response the request is rejected; after a timeout with
 * an error named "TimeoutError".
 */
export interface HttpResponse {
  status: number;
  body: Uint8Array;
}

/** `readyState` has the values of a standard WebSocket. */
export interface Socket {
  readonly readyState: 0 | 1 | 2 | 3;
  onopen: (() => void) | null;
  onmessage: ((data: Uint8Array) => void) | null;
  ontext?: ((text: string) => void) | null;
  onerror: (() => void) | null;
  onclose: (() => void) | null;
  send(data: Uint8Array | string): void;
  close(): void;
}

export interface KeyValueStorage {
  getItem(key: string): string | null;
  setItem(key: string, value: string): void;
  removeItem(key: string): void;
}
