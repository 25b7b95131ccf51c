import type { WorldApi } from "../core/Player";
import type { Sender } from "../OriginCheck";
import type { ServerClock } from "../ServerClock";
import type { WorldStore } from "../WorldStore";

export type Params = Record<string, string>;

export interface WebContext {
  store: WorldStore;
  clock: ServerClock;
  world: WorldApi;
  /** The server's address as the caller uses it, such as "http://localhost:5173". */
  origin: string;
  /** Of the client's code and content. */
  version(): string;
  sender: Sender;
  /** Only the beginning, if the file is long. */
  upload?: Uint8Array;
}

/** Returns the fields of the reply, mostly `data`. */
export type WebAction = (
  params: Params,
  context: WebContext,
) => Record<string, unknown> | Promise<Record<string, unknown>>;

export enum WebCode {
  Success = 1000,
  BadSignature = 1001,
  UnknownAction = 1002,
  BadParameter = 1003,
  NotLoggedIn = 1004,
  ServerError = 1005,
}

/** Some callers show the text to the player. */
export function refuseWeb(code: WebCode, text: string): never {
  throw new WebRefusal(code, text);
}

export class WebRefusal extends Error {
  constructor(
    readonly code: WebCode,
    text: string,
  ) {
    super(text);
  }
}
