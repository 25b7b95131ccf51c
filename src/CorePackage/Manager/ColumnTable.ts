import { Decoder } from "@msgpack/msgpack";
import { endOf, indexMap } from "./packedMap";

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

  function valueAt(start: number) {
    return decoder.decode(bytes.subarray(start, endOf(bytes, start)));
  }

  function unpack(key: string) {
    const values = key in index! && (valueAt(index![key]!) as unknown[] | null);
    if (!values) return undefined;
    // Made in one go: an object that grows by so many computed keys turns into a hash table, slow to read.
    const cells = columns.map((column, place) => [column, values[place]] as const);
    const row = Object.fromEntries(cells.filter(([, value]) => value != null));
    Object.defineProperty(table, key, { value: row, writable: true });
    return row;
  }

  // Only what the table doesn't hold yet is asked of its prototype.
  const packed = new Proxy(
    {},
    {
      get(_table, key) {
        if (typeof key !== "string") return undefined;
        return key === "getkeys" ? Object.keys(index) : unpack(key);
      },
      has: (_table, key) => typeof key === "string" && key in index,
    },
  );
  const table: Record<string, any> = Object.create(packed);
  return table;
}
