import { ErrorCode } from "./enums";

/** Why a request is refused. */
export type Ground = keyof typeof ErrorCode;

/** Answers the request with an error code and undoes all that it did; the detail fills the "%s" of the error's text. */
export function refuse(ground: Ground, detail: string | number = ""): never {
  throw new Refusal(ground, String(detail));
}

export class Refusal extends Error {
  readonly code: ErrorCode;

  constructor(
    ground: Ground,
    readonly detail = "",
  ) {
    super(`${ground} ${detail}`.trimEnd());
    this.code = ErrorCode[ground];
  }
}
