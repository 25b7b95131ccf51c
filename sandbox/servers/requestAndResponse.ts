import type { Sender } from "./OriginCheck";

/** From the network, or from a client in the same process. */
export interface WebRequest {
  method: string;
  url: URL;
  /** Only its beginning, if it is long. */
  body: Uint8Array;
  sender: Sender;
}

export interface WebResponse {
  status: number;
  body: Uint8Array;
  /** The body, if a build has already compressed it with Brotli. */
  packed?: Uint8Array;
  /** The body's file, if the body isn't in memory. */
  file?: string;
  type?: string;
  /** Changes with the body. Missing if the body was made for this request only. */
  tag?: string;
  /** The body never changes, so browsers may cache it. */
  isForever?: boolean;
}

export function textResponse(status: number, text: string, type = "text/plain"): WebResponse {
  return { status, body: new TextEncoder().encode(text), type: `${type}; charset=utf-8` };
}
