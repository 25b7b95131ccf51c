import { ErrorCode } from "./enums";

/** Names of the errors with which the server can refuse a request. */
export type ErrorName = keyof typeof ErrorCode;

/**
 * Refuses the request: rolls back everything it did, and replies with an error code. `detail` replaces "%s" in the
 * error's text.
 */
export function refuse(ground: ErrorName, detail: string | number = ""): never {
  throw new Refusal(ground, String(detail));
}

export class Refusal extends Error {
  readonly code: ErrorCode;

  constructor(
    ground: ErrorName,
    readonly detail = "",
  ) {
    super(`${ground} ${detail}`.trimEnd());
    this.code = ErrorCode[ground];
  }
}
