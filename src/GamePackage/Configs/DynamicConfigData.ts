import { ConfigManager } from "#core";
import { reportMissing } from "#engine";
import { shiftClockTimes } from "../Game/Utils/clockTimesInText";
import { ServerTimeModel } from "../Game/Utils/ServerTimeModel";
import { NickNameLib } from "./NickNameLib";
import { tableAliases, tableNames } from "./tableNames";
import { chapterLookup, lookupInTables } from "./virtualTables";

declare global {
  /** The row of each table. The content build writes it from the tables' sources. */
  interface Tables {}

  /** The game's texts; the content build writes them too. */
  interface Texts {}

  /** Replaces all texts of the game when a patch script or a tool has set it. */
  var tempDesc: Texts | undefined;
}

/** Rows by key. Like an array it doesn't say that a key may be missing: test a key that came from outside. */
export type Table<Name extends string> = {
  readonly [key: string | number]: Name extends keyof Tables ? Tables[Name] : any;
};

type TableName = (typeof tableNames)[number];
type TableAliases = typeof tableAliases;
type StoredTables = { readonly [Name in TableName]: Table<Name> } & {
  readonly [Alias in keyof TableAliases]: Table<TableAliases[Alias]>;
};

/** The texts as they were last told by another clock than the server's. */
let own: { texts: Readonly<Texts>; minutesAhead: number; shown: Readonly<Texts> } | undefined;

/** Whoever lives by another clock than the server reads all hours by their own. */
function inOwnTime(texts: Readonly<Texts>) {
  const { localMinutesAhead } = ServerTimeModel.current;
  if (localMinutesAhead === 0) return texts;
  if (own?.texts !== texts || own.minutesAhead !== localMinutesAhead) {
    const get = (all: Texts, key: string) => {
      const text: unknown = Reflect.get(all, key);
      return typeof text === "string" ? shiftClockTimes(text, localMinutesAhead) : text;
    };
    own = { texts, minutesAhead: localMinutesAhead, shown: new Proxy(texts, { get }) };
  }
  return own.shown;
}

const otherTables = {
  get Desc(): Readonly<Texts> {
    return inOwnTime(globalThis.tempDesc ?? ConfigManager.get("Desc") ?? {});
  },
  NickNameLib,
  t_fight: lookupInTables("t_fight", "t_fight2", "t_fight3") as Table<"t_fight">,
  t_monster: lookupInTables(
    "t_monster",
    "t_monster2",
    "t_monster3",
    "t_monster4",
    "t_monster5",
    "t_monster6",
  ) as Table<"t_monster">,
  t_Chapter: chapterLookup as Table<"t_Chapter">,
};

/**
 * The game's design data, a member for each table. A table is decoded when it is first read; its rows are
 * shared by all readers, so whoever needs other values copies the row.
 */
export const DynamicConfigData = otherTables as typeof otherTables & StoredTables;

for (const name of tableNames) addTable(name, name);
for (const [alias, name] of Object.entries(tableAliases)) addTable(alias, name);

function addTable(member: string, name: string) {
  Object.defineProperty(DynamicConfigData, member, { enumerable: true, get: () => ConfigManager.get(name) });
}

/** The text of a key that is put together at run time; empty if there is none. */
export function textOf(key: string): string {
  const text = (DynamicConfigData.Desc as Record<string, string | undefined>)[key];
  if (text === undefined) reportMissing("text", key);
  return text ?? "";
}
