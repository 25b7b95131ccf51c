import type { Sender } from "./OriginCheck";

/** A request as it reaches the servers, over the network or from the same process. */
export interface WebRequest {
  method: string;
  url: URL;
  /** Of a long one only the beginning. */
  body: Uint8Array;
  /** Bytes of all of it. */
  size: number;
  sender: Sender;
}

export interface WebResponse {
  status: number;
  body: Uint8Array;
  /** Where the body lies on the disk. */
  file?: string;
  type?: string;
  /** The file never changes under this address. */
  isForever?: boolean;
}

export function textResponse(status: number, text: string, type = "text/plain"): WebResponse {
  return { status, body: new TextEncoder().encode(text), type: `${type}; charset=utf-8` };
}
