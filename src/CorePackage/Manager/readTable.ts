import { Decoder } from "@msgpack/msgpack";
import { endOfValue, indexMap } from "./msgpackIndex";

const COLUMNS = "savekey";
const decoder = new Decoder();

/** In bytes. A smaller table, or one of smaller rows, is unpacked at once for less than it costs to put that off. */
const LARGE = { table: 10_000, row: 100 };

/**
 * Reads a packed table: rows by key. Those of a large one are unpacked when they are first read. One that is stored by
 * column can't be walked through, but its member `getkeys` lists the keys.
 */
export function readTable(bytes: Uint8Array): Record<string, any> {
  const index = indexMap(bytes);
  const valueAt = (start: number) => decoder.decode(bytes.subarray(start, endOfValue(bytes, start)));
  if (index?.[COLUMNS] === undefined)
    return index && isLarge(bytes, index) ? unpackedLate(index, valueAt) : (decoder.decode(bytes) as object);
  const columns = valueAt(index[COLUMNS]) as string[];
  delete index[COLUMNS];

  function unpack(key: string) {
    const values = key in index! && (valueAt(index![key]!) as unknown[] | null);
    if (!values) return undefined;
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

const isLarge = ({ length }: Uint8Array, index: object) =>
  length > Math.max(LARGE.table, LARGE.row * Object.keys(index).length);

/** A row that has grown key by key is a hash table, slow to read; one that is made in one go is not. */
function inOneGo(row: unknown): unknown {
  if (Array.isArray(row)) return row.map(inOneGo);
  return row?.constructor === Object ? Object.fromEntries(Object.entries(row)) : row;
}

function unpackedLate(index: Record<string, number>, valueAt: (start: number) => unknown) {
  const table = {};
  for (const [key, start] of Object.entries(index)) {
    const set = (value: unknown) => {
      Object.defineProperty(table, key, { value, writable: true });
      return value;
    };
    Object.defineProperty(table, key, {
      get: () => set(inOneGo(valueAt(start))),
      set,
      enumerable: true,
      configurable: true,
    });
  }
  return table;
}
