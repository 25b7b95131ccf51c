import type { HostKind } from "./Host";

/** How one app that runs mini-games differs from the others. */
export interface MiniGameApp {
  kind: HostKind;
  /** The global object that holds its functions. */
  global: string;
  /** What the app calls itself, where several share the name of that object. */
  provider?: string;
  toast: "title" | "message";
  copy: [method: "setClipboardData" | "setClipboard", argument: "data" | "text"];
  /** Storage functions take a record rather than a key and a value. */
  storesRecords?: boolean;
}

/** The first that fits is the one: some apps offer the object of another besides their own. */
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
