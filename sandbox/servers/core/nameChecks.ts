/*
 * Checks names that come as unknown values and refuses those that are no typable line, blank or
 * too long, in that order; it also compares names by their folded lookalikes.
 */
import { foldLookalikes, isBlank, isTypableLine } from "../../../src/GamePackage/Game/Utils/typedTextRules";
import { type ErrorName, refuse } from "./refusal";

export function requireValidName(
  name: unknown,
  maxLength: number,
  errors: { empty: ErrorName; tooLong: ErrorName } = { empty: "ParamError", tooLong: "ParamError" },
) {
  if (typeof name !== "string" || !isTypableLine(name)) refuse("ParamError");
  if (isBlank(name)) refuse(errors.empty);
  // Spreading counts code points, so an emoji stored as a surrogate pair counts once, not twice.
  if ([...name].length > maxLength) refuse(errors.tooLong, maxLength);
  return name;
}

export const looksIdentical = (name: string, other: string) => foldLookalikes(name) === foldLookalikes(other);
