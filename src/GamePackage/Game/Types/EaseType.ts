import { type EaseName, eases } from "#engine";

type EaseTypes = { readonly [Name in EaseName as Capitalize<Name>]: Name };

/** By the names that patch scripts use, such as `EaseType.QuadOut`. */
export const EaseType = Object.fromEntries(
  Object.keys(eases).map((name) => [name.charAt(0).toUpperCase() + name.slice(1), name]),
) as unknown as EaseTypes;
