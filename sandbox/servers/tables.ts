import { decode } from "@msgpack/msgpack";
import type { Content } from "./content";

/** Walked, a table gives rows; looked up by a number, which may come from a client, perhaps nothing. */
type Rows<Row> = { [key: string]: Row } & { [key: number]: Row | undefined };

/** All tables by name, their rows by key. */
export type GameTables = { [Name in keyof Tables]: Rows<Tables[Name]> };

const ARCHIVES = /^bin_config\/(firstconfig|config\d+|fightconf\d+)\.bin$/;

/** The game's tables as clients get them, each unpacked when a rule first asks for it. */
export function tablesOf(content: Content): GameTables {
  let files: [name: string, bytes: Uint8Array][] | undefined;
  const tables = new Map<string, object>();
  return new Proxy({} as GameTables, {
    get(_target, name: string) {
      const known = tables.get(name);
      if (known) return known;
      files ??= content.entries(ARCHIVES);
      // The largest comes in pieces: t_fight_0.json, t_fight_1.json …
      const pieces = files.filter(([file]) => file.replace(/(_\d+)?\.json$/, "") === name).sort();
      if (pieces.length === 0) throw new Error(`there is no table ${name}`);
      const table = rowsOf(decode(Buffer.concat(pieces.map(([, bytes]) => bytes))) as object);
      tables.set(name, table);
      return table;
    },
  });
}

/** Tables stored by column keep the columns' names once, and bare values for each row. */
function rowsOf(table: { savekey?: string[] }) {
  const { savekey, ...lists } = table;
  if (!savekey) return table;
  const rowOf = (values: unknown[]) =>
    Object.fromEntries(savekey.map((name, i) => [name, values[i]]).filter(([, value]) => value !== null));
  return Object.fromEntries(Object.entries(lists).map(([key, values]) => [key, rowOf(values as unknown[])]));
}
