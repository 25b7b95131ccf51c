import type { Sender } from "./Doorkeeper";

/** A request as it reaches the servers, over the network or from the same process. */
export interface Ask {
  method: string;
  url: URL;
  body: Uint8Array;
  sender: Sender;
}

export interface Answer {
  status: number;
  body: Uint8Array;
  /** The same by Brotli, where it was packed beforehand. */
  packed?: Uint8Array;
  type?: string;
  /** The asker may have it from an earlier time. */
  isFile?: boolean;
  /** The file never changes under this address. */
  isForever?: boolean;
}

export function answerText(status: number, text: string, type = "text/plain"): Answer {
  return { status, body: new TextEncoder().encode(text), type: `${type}; charset=utf-8` };
}
