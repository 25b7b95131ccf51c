import { isTypedLine, readable } from "../../../src/GamePackage/Game/Utils/chatWords";
import { type Ground, refuse } from "./refusal";

/** A name that a player has typed, for themselves or for something of theirs. `grounds` say why it can't be one. */
export function typedName(
  name: unknown,
  longest: number,
  grounds: { empty: Ground; tooLong: Ground } = { empty: "ParamError", tooLong: "ParamError" },
) {
  if (typeof name !== "string" || !isTypedLine(name)) refuse("ParamError");
  if (readable(name) === "") refuse(grounds.empty);
  if ([...name].length > longest) refuse(grounds.tooLong, longest);
  return name;
}

/** Whether nobody could tell one name from the other. */
export const looksLike = (name: string, other: string) => readable(name) === readable(other);
