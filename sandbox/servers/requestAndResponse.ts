import type { Sender } from "./OriginCheck";

/** An HTTP request to the servers, from the network or from a client in the same process. */
export interface WebRequest {
  method: string;
  url: URL;
  /** The request's body; only its beginning, if it is long. */
  body: Uint8Array;
  sender: Sender;
}

export interface WebResponse {
  status: number;
  body: Uint8Array;
  /** Path of the file that contains the response's body, if the body isn't in memory. */
  file?: string;
  type?: string;
  /** Whether browsers may cache the response for ever, because its content never changes. */
  isForever?: boolean;
}

export function textResponse(status: number, text: string, type = "text/plain"): WebResponse {
  return { status, body: new TextEncoder().encode(text), type: `${type}; charset=utf-8` };
}
