import { BattleConfigure } from "../src/GamePackage/Game/Modules/Battle/Const/BattleConfigure";

type Values = ReadonlyMap<string, unknown>;

/**
 * Tests may change these: settings of the build, flags of a running game, and what Node creates when it is first used.
 */
const EXPECTED =
  /^__|^ViewManager\.hadEnterGame$|^DownloadManager\.isMusicHeld$|^LoadingPHPUtil\.isReporting$|^DOMException\b/;

/** What all clients in a process share. */
export function globalValues(): Values {
  const values = new Map<string, unknown>();
  const note = (prefix: string, owner: object) => {
    for (const [name, { value }] of Object.entries(Object.getOwnPropertyDescriptors(owner)))
      if (typeof value !== "object" && value !== undefined) values.set(prefix + name, value);
  };
  note("", globalThis);
  for (const [name, value] of [...values]) if (typeof value === "function") note(`${name}.`, value);
  note("BattleConfigure.", BattleConfigure);
  return values;
}

/** Ignores numbers that existed before, because they count or measure something. */
export function changedGlobals(before: Values, after = globalValues()) {
  const isCount = (name: string) => [before, after].every((values) => typeof values.get(name) === "number");
  return [...new Set([...before.keys(), ...after.keys()])].filter(
    (name) => before.get(name) !== after.get(name) && !EXPECTED.test(name) && !isCount(name),
  );
}
