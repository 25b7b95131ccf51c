import { Decoder } from "@msgpack/msgpack";
import { endOf, indexMap } from "./packedMap";

type Row = Record<string, unknown>;

const COLUMNS = "savekey";
const decoder = new Decoder();

/**
 * Reads a packed table: rows by key. A large one is stored by column; its rows are unpacked when they are first read,
 * and it can't be walked through, but its member `getkeys` lists the keys.
 */
export function readTable(bytes: Uint8Array): Record<string, any> {
  const index = indexMap(bytes);
  if (!index || index[COLUMNS] === undefined) return decoder.decode(bytes) as Record<string, any>;
  const columns = valueAt(index[COLUMNS]) as string[];
  delete index[COLUMNS];
  const rows = new Map<string, Row>();

  function valueAt(start: number) {
    return decoder.decode(bytes.subarray(start, endOf(bytes, start)));
  }

  function rowOf(key: string) {
    const known = rows.get(key);
    const start = index![key];
    if (known || start === undefined) return known;
    const values = valueAt(start) as unknown[] | null;
    if (!values) return undefined;
    const row: Row = {};
    for (const [place, column] of columns.entries()) if (values[place] != null) row[column] = values[place];
    rows.set(key, row);
    return row;
  }

  return new Proxy({} as Record<string, any>, {
    get(_table, key) {
      if (typeof key !== "string") return undefined;
      return key === "getkeys" ? Object.keys(index) : rowOf(key);
    },
    has: (_table, key) => typeof key === "string" && key in index,
  });
}
