export type Row = Record<string, unknown>;

export interface TableSource<R extends Row = Row> {
  key: keyof R & string;
  rows: R[];
  /**
   * Stored compactly: column names once, and each row as a list of values. Large tables load faster that way, but then
   * the client can only look up rows by key, not iterate over them.
   */
  byColumn?: boolean;
  /** The client loads this table before the others. */
  early?: boolean;
  /** Columns whose values must be keys of another table: { itemId: "t_item" }. 0 and "" mean none. */
  refers?: { [Column in keyof R]?: string };
  /** Returns an error text if the row is invalid. */
  check?(row: R): string | false | undefined;
}

/** The content build checks and packs the table; its name is that of the file or export. */
export function table<R extends Row>(source: TableSource<R>) {
  return source;
}

/** As in `t_Copy[copy][level]`. */
export function byTwoColumns<
  R extends Record<Outer | Inner, number>,
  Outer extends string,
  Inner extends string,
>(rows: readonly R[], outer: Outer, inner: Inner) {
  const content: Record<number, Record<number, R>> = {};
  for (const row of rows) (content[row[outer]] ??= {})[row[inner]] = row;
  return content;
}

/** As in messages with the type `*Entry(id)`. */
export const byId = <Entry extends { id: number }>(all: readonly Entry[]): Record<number, Entry> =>
  Object.fromEntries(all.map((one) => [one.id, one]));

export const byPosition = <R>(rows: readonly R[]): Record<number, R> =>
  Object.fromEntries(rows.map((row, i) => [i + 1, row]));

export const tablePerVariant = <Variant, Rows>(
  variants: Record<number, Variant>,
  rowsOf: (variant: Variant, id: number) => Rows,
): Record<number, Rows> =>
  Object.fromEntries(Object.entries(variants).map(([id, variant]) => [id, rowsOf(variant, Number(id))]));

export function checkOdds(whose: string, odds: readonly number[]) {
  if (odds.reduce((sum, one) => sum + one, 0) !== 10_000)
    throw new Error(`the chances of ${whose} don't add up to the whole`);
}
