import { ErrorCode } from "./enums";

/** Why a request is refused. */
export type ErrorName = keyof typeof ErrorCode;

/** Answers the request with an error code and undoes all that it did; the detail fills the "%s" of the error's text. */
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
