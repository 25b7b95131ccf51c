/** What the client needs of the device around it. One adapter for each kind of device. */
export interface Host {
  readonly kind: HostKind;
  /** Parameters the client was started with: the page's address, or the host app's launch options. */
  readonly query: Readonly<Record<string, string>>;
  readonly userAgent: string;
  request(request: HttpRequest): Promise<HttpResponse>;
  openSocket(address: string): Socket;
  /** Starts the client anew, from its first scene. */
  restart(): void;
  openAddress(address: string): void;
  /** Answers whether the text is on the clipboard. */
  copyText(text: string): Promise<boolean>;
  vibrate?(): void;
  keepScreenOn?(): void;
}

export type HostKind =
  "browser" | "ios" | "android" | "wechat" | "alipay" | "bytedance" | "huawei" | "vivo" | "oppo" | "qq";

export interface HttpRequest {
  address: string;
  method?: "GET" | "POST";
  headers?: Record<string, string>;
  body?: string | Uint8Array;
  /** Milliseconds; without one the device's own limit counts. */
  timeout?: number;
  onProgress?(received: number, total: number): void;
}

/** Every answer of a server, also an unwelcome one. Without an answer the request is rejected. */
export interface HttpResponse {
  status: number;
  body: Uint8Array;
}

/** A binary WebSocket; the states are those of the standard one. */
export interface Socket {
  readonly readyState: 0 | 1 | 2 | 3;
  onopen: (() => void) | null;
  onmessage: ((data: Uint8Array) => void) | null;
  onerror: (() => void) | null;
  onclose: (() => void) | null;
  send(data: Uint8Array): void;
  close(): void;
}

/** Texts by key, kept on the device. A missing key reads as null. */
export interface TextStore {
  getItem(key: string): string | null;
  setItem(key: string, value: string): void;
  removeItem(key: string): void;
}
