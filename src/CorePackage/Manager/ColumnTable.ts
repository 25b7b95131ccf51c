import { Decoder } from "@msgpack/msgpack";
import { endOf, indexMap } from "./packedMap";

const COLUMNS = "savekey";
const decoder = new Decoder();

/** Bytes of a table that a weak phone unpacks in some 20 ms. */
const LARGE = 50_000;

/**
 * Reads a packed table: rows by key. Those of a large one are unpacked when they are first read. One that is stored by
 * column can't be walked through, but its member `getkeys` lists the keys.
 */
export function readTable(bytes: Uint8Array): Record<string, any> {
  const index = indexMap(bytes);
  const valueAt = (start: number) => decoder.decode(bytes.subarray(start, endOf(bytes, start)));
  if (index?.[COLUMNS] === undefined)
    return index && bytes.length > LARGE ? unpackedLate(index, valueAt) : (decoder.decode(bytes) as object);
  const columns = valueAt(index[COLUMNS]) as string[];
  delete index[COLUMNS];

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

function unpackedLate(index: Record<string, number>, valueAt: (start: number) => unknown) {
  const table = {};
  for (const [key, start] of Object.entries(index)) {
    const set = (value: unknown) => {
      Object.defineProperty(table, key, { value, writable: true });
      return value;
    };
    Object.defineProperty(table, key, {
      get: () => set(valueAt(start)),
      set,
      enumerable: true,
      configurable: true,
    });
  }
  return table;
}
