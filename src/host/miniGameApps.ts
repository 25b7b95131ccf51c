import type { HostKind } from "./Host";

/** What differs between the apps that run mini-games. */
export interface MiniGameApp {
  kind: HostKind;
  global: string;
  /** The app's own name for itself, in lower case. Tells apps apart that use the same global object. */
  provider?: string;
  toast: "title" | "message";
  copy: [method: "setClipboardData" | "setClipboard", argument: "data" | "text"];
  /** The storage functions take one object, such as `{ key, data }`. */
  storesRecords?: boolean;
}

/** The first one that matches is used: some apps also offer another app's global object. */
export const miniGameApps: MiniGameApp[] = [
  { kind: "bytedance", global: "tt", toast: "title", copy: ["setClipboardData", "data"] },
  { kind: "qq", global: "qq", toast: "title", copy: ["setClipboardData", "data"] },
  { kind: "alipay", global: "my", toast: "title", copy: ["setClipboard", "text"], storesRecords: true },
  {
    kind: "vivo",
    global: "qg",
    provider: "vivo",
    toast: "message",
    copy: ["setClipboardData", "text"],
    storesRecords: true,
  },
  {
    kind: "oppo",
    global: "qg",
    provider: "oppo",
    toast: "title",
    copy: ["setClipboardData", "data"],
    storesRecords: true,
  },
  { kind: "huawei", global: "qg", toast: "title", copy: ["setClipboardData", "data"], storesRecords: true },
  { kind: "wechat", global: "wx", toast: "title", copy: ["setClipboardData", "data"] },
];
