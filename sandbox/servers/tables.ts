import { decode } from "@msgpack/msgpack";
import type { Content } from "./content";

/** By key. A number may lead to no row, because a client may send any. */
type Rows<Row> = { [key: string]: Row } & { [key: number]: Row | undefined };

export type GameTables = { [Name in keyof Tables]: Rows<Tables[Name]> };

const ARCHIVES = /^bin_config\/(firstconfig|config\d+|fightconf\d+)\.bin$/;

/** Read from the same files as clients use. Each table is unpacked when a rule first uses it. */
export function tablesOf(content: Content): GameTables {
  let files: [name: string, bytes: Uint8Array][] | undefined;
  const tables = new Map<string, object>();
  return new Proxy({} as GameTables, {
    get(_target, name: string) {
      const known = tables.get(name);
      if (known) return known;
      files ??= content.entries(ARCHIVES);
      // `t_fight` is split into several files: t_fight_0.json, t_fight_1.json …
      const pieces = files
        .filter(([file]) => file.replace(/(_\d+)?\.json$/, "") === name)
        .sort(([a], [b]) => a.localeCompare(b, undefined, { numeric: true }));
      if (pieces.length === 0) throw new Error(`there is no table ${name}`);
      const table = rowsOf(decode(Buffer.concat(pieces.map(([, bytes]) => bytes))) as object);
      tables.set(name, table);
      return table;
    },
  });
}

/** Some tables are stored compactly: the column names once, and an array of values per row. */
function rowsOf(table: { savekey?: string[] }) {
  const { savekey, ...lists } = table;
  if (!savekey) return table;
  const rowOf = (values: unknown[]) =>
    Object.fromEntries(savekey.map((name, i) => [name, values[i]]).filter(([, value]) => value !== null));
  return Object.fromEntries(Object.entries(lists).map(([key, values]) => [key, rowOf(values as unknown[])]));
}
