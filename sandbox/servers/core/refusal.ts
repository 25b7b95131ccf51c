import { ErrorCode } from "./enums";

export type ErrorName = keyof typeof ErrorCode;

/** Rolls back the request, and replies with the error's code. `detail` replaces "%s" in the error's text. */
export function refuse(error: ErrorName, detail: string | number = ""): never {
  throw new Refusal(error, String(detail));
}

export class Refusal extends Error {
  readonly code: ErrorCode;

  constructor(
    error: ErrorName,
    readonly detail = "",
  ) {
    super(`${error} ${detail}`.trimEnd());
    this.code = ErrorCode[error];
  }
}
