import { Decoder } from "@msgpack/msgpack";
import { endOfValue, indexMap } from "./msgpackPositions";

const COLUMNS = "savekey";
const decoder = new Decoder();

/** In bytes: of the table, and of its average row. Decoding smaller tables at once is faster. */
const LARGE = { table: 10_000, row: 100 };

/**
 * Returns rows by key. Those of large tables, and of tables with a separate list of column names ("savekey"), are
 * decoded when they are first used. The latter tables can't be iterated, but their property `getkeys` has their keys.
 */
export function readTable(bytes: Uint8Array): Record<string, any> {
  const index = indexMap(bytes);
  const valueAt = (start: number) => decoder.decode(bytes.subarray(start, endOfValue(bytes, start)));
  if (index?.[COLUMNS] === undefined)
    return index && isLarge(bytes, index) ? lazyTable(index, valueAt) : (decoder.decode(bytes) as object);
  const columns = valueAt(index[COLUMNS]) as string[];
  delete index[COLUMNS];

  function unpack(key: string) {
    const values = key in index! && (valueAt(index![key]!) as unknown[] | null);
    if (!values) return undefined;
    const cells = columns.map((column, index) => [column, values[index]] as const);
    const row = Object.fromEntries(cells.filter(([, value]) => value != null));
    Object.defineProperty(table, key, { value: row, writable: true });
    return row;
  }

  // Decoded rows are stored in the table itself, so JavaScript asks this prototype only for the others.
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

/** An object that grew key by key, as a decoded one has, can be slower to read. */
function rebuildRow(row: unknown): unknown {
  if (Array.isArray(row)) return row.map(rebuildRow);
  return row?.constructor === Object ? Object.fromEntries(Object.entries(row)) : row;
}

function lazyTable(index: Record<string, number>, valueAt: (start: number) => unknown) {
  const table = {};
  for (const [key, start] of Object.entries(index)) {
    const set = (value: unknown) => {
      Object.defineProperty(table, key, { value, writable: true });
      return value;
    };
    Object.defineProperty(table, key, {
      get: () => set(rebuildRow(valueAt(start))),
      set,
      enumerable: true,
      configurable: true,
    });
  }
  return table;
}
