import { ErrorCode } from "./enums";

/** Error codes with which a request can be refused. */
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
