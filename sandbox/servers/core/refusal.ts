import { ErrorCode } from "./enums";

/** Answers the request with an error code and undoes all that it did; the detail fills the "%s" of the error's text. */
export function refuse(reason: keyof typeof ErrorCode, detail: string | number = ""): never {
  throw new Refusal(reason, String(detail));
}

export class Refusal extends Error {
  readonly code: ErrorCode;

  constructor(
    reason: keyof typeof ErrorCode,
    readonly detail = "",
  ) {
    super(`${reason} ${detail}`.trimEnd());
    this.code = ErrorCode[reason];
  }
}
