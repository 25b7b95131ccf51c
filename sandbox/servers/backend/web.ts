import type { ServerClock } from "../clock";
import type { World } from "../core/World";
import type { Sender } from "../OriginCheck";
import type { Store } from "../Store";

export type Params = Record<string, string>;

/** What an action may use besides its parameters. */
export interface WebContext {
  store: Store;
  clock: ServerClock;
  world: World;
  /** Where the sandbox is reached, as the caller wrote it: "http://localhost:5173". */
  origin: string;
  /** Changes with whatever clients download: the content and their own code. */
  version(): string;
  sender: Sender;
  /** An uploaded file: its first bytes, and how many it has. */
  upload?: { start: Uint8Array; size: number };
}

/** Gives the fields of the reply: mostly `data`. */
export type WebAction = (params: Params, call: WebContext) => Record<string, unknown>;

export enum WebCode {
  Success = 1000,
  BadSignature = 1001,
  UnknownAction = 1002,
  BadParameter = 1003,
  NotLoggedIn = 1004,
  ServerError = 1005,
}

/** Says no to a request of the web backend, with a text for the player. */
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
