import type { HostApp } from "./HostApp";

/** What the client needs of the device around it. One adapter for each kind of device. */
export interface Host {
  readonly kind: HostKind;
  /** Parameters the client was started with: the page's address, or the host app's launch options. */
  readonly query: Readonly<Record<string, string>>;
  readonly userAgent: string;
  /** Of the clock that the player lives by, at present: summer time comes and goes. A device may have none of its own. */
  hoursFromUtc?(): number;
  request(request: HttpRequest): Promise<HttpResponse>;
  /** Whoever asks hears of the bytes as they come, and not only once all are there. */
  readonly reportsProgress?: boolean;
  openSocket(address: string): Socket;
  /**
   * Answers when the device has had its turn: it may draw a frame meanwhile. Who works where nobody looks says for how
   * many milliseconds no frame is missed.
   */
  yieldToMain?(unseenFor?: number): Promise<void>;
  /** Starts the client anew, from its first scene. */
  restart(): void;
  openAddress(address: string): void;
  /** Answers whether the text is on the clipboard. */
  copyText(text: string): Promise<boolean>;
  /** Lets the player choose a file of the device; the answer never comes if they choose none. */
  pickPicture?(): Promise<{ type: string; bytes: Uint8Array }>;
  vibrate?(): void;
  keepScreenOn?(): void;
  /** A short notice of the device's own, for when the client can't show one yet. */
  toast?(text: string): void;
  onNetworkLost?(callback: () => void): void;
  /** Hears of the device's back key, where no app around the client does. */
  onBack?(callback: () => void): void;
  /** The client has nothing left to close: if that key is pressed again soon, it leaves the client. */
  exitOnNextBack?(): void;
  /**
   * Hears of keys that are pressed while nobody types into a field. A listener that makes use of one answers true, and
   * the device then doesn't. The answer ends it.
   */
  onKey?(listener: (press: KeyPress) => boolean): () => void;
  /** Where the device keeps texts, unless in the page's own storage. */
  readonly storage?: KeyValueStorage;
  /** The app that runs the client as a mini-game. */
  readonly app?: HostApp;
  /** A browser plays that app's part on a developer's machine, whose servers speak as the page's address does. */
  readonly isSimulated?: boolean;
  /** In a native shell: calls a static method of its classes. */
  callNative?(className: string, method: string, ...args: (string | number)[]): void;
}

export type HostKind =
  "browser" | "ios" | "android" | "wechat" | "alipay" | "bytedance" | "huawei" | "vivo" | "oppo" | "qq";

export interface KeyPress {
  /** The letter, or the key's name: "F1", "Escape". */
  key: string;
  alt: boolean;
  ctrl: boolean;
}

export interface HttpRequest {
  address: string;
  method?: "GET" | "POST";
  headers?: Record<string, string>;
  body?: string | Uint8Array;
  /** Milliseconds; without one the device's own limit counts. */
  timeout?: number;
  onProgress?(received: number, total: number): void;
  /** Once this is settled, nobody waits for the answer any more, and the host may hang up. */
  abortWhen?: Promise<void>;
}

/**
 * Every answer of a server, also an unwelcome one. Without an answer the request is rejected, after the
 * time limit with an error named "TimeoutError".
 */
export interface HttpResponse {
  status: number;
  body: Uint8Array;
}

/** A WebSocket; the states are those of the standard one. */
export interface Socket {
  readonly readyState: 0 | 1 | 2 | 3;
  onopen: (() => void) | null;
  onmessage: ((data: Uint8Array) => void) | null;
  /** Some servers send texts. */
  ontext?: ((text: string) => void) | null;
  onerror: (() => void) | null;
  onclose: (() => void) | null;
  send(data: Uint8Array | string): void;
  close(): void;
}

/** Texts by key, kept on the device. A missing key reads as null. */
export interface KeyValueStorage {
  getItem(key: string): string | null;
  setItem(key: string, value: string): void;
  removeItem(key: string): void;
}
