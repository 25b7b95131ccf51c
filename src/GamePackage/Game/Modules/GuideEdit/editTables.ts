/** Tables whose keys count from 1 without gaps. */
import type { Guide } from "../Guide/guideTableTypes";

/**
 * Keys must run from 1 to the count without gaps, since both functions below take the count for
 * the highest key.
 */
type Numbered<Value> = Record<number, Value>;

export const countOf = (table: Numbered<unknown>) => Object.keys(table).length;

/**
 * Copies from the highest key down, so that no entry is overwritten before it has moved. With keys
 * 1 to 3 and `place` 2, 3 goes to 4, 2 to 3, and the value lands on 2.
 */
export function insertAt<Value>(table: Numbered<Value>, place: number, value: Value) {
  for (let key = countOf(table); key >= place; key--) table[key + 1] = table[key];
  table[place] = value;
}

/**
 * `place` must be an existing key. After the shift the last entry stands there twice, hence the
 * `delete`.
 */
export function removeAt(table: Numbered<unknown>, place: number) {
  const last = countOf(table);
  for (let key = place; key < last; key++) table[key] = table[key + 1];
  delete table[last];
}

export const asJson = (table: object) => JSON.stringify(table, null, 4);

const quoted = (note: string) => (/[",\r\n]/.test(note) ? `"${note.replaceAll('"', '""')}"` : note);

/**
 * The number in front combines both keys: step 3, record 2 gives 10302.
 */
export const notesAsCsv = (guide: Guide) =>
  Object.entries(guide)
    .flatMap(([step, records]) =>
      Object.entries(records).map(
        ([index, { desc }]) => `${10_000 + 100 * Number(step) + Number(index)},${quoted(desc ?? "")}\n`,
      ),
    )
    .join("");
