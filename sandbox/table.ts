/** One row of design data. */
export type Row = Record<string, unknown>;

export interface TableSource<R extends Row = Row> {
  /** The column by which a row is looked up. */
  key: keyof R & string;
  rows: R[];
  /** Large tables are stored by column: they load faster, but can only be looked up, not walked through. */
  byColumn?: boolean;
  /** It is wanted before the other tables are there. */
  early?: boolean;
  /** Columns whose values must be keys of another table: { itemId: "t_item" }. 0 and "" stand for nothing. */
  refers?: { [Column in keyof R]?: string };
  /** What is wrong with a row, if anything: (row) => row.price < 0 && "price is below 0". */
  check?(row: R): string | false | undefined;
}

/** A table of design data; the content build checks and packs it under the name of its file or its export. */
export function table<R extends Row>(source: TableSource<R>) {
  return source;
}

/** A table that is looked up by two columns, one after the other: `t_Copy[copy][level]`. */
export function byTwoColumns<
  R extends Record<Outer | Inner, number>,
  Outer extends string,
  Inner extends string,
>(rows: readonly R[], outer: Outer, inner: Inner) {
  const content: Record<number, Record<number, R>> = {};
  for (const row of rows) (content[row[outer]] ??= {})[row[inner]] = row;
  return content;
}

/** Rows that are looked up by their id, or a list as messages carry `*Entry(id)`. */
export const byId = <Entry extends { id: number }>(all: readonly Entry[]): Record<number, Entry> =>
  Object.fromEntries(all.map((one) => [one.id, one]));

/** Rows that are looked up by their place, counted from 1. */
export const byPosition = <R>(rows: readonly R[]): Record<number, R> =>
  Object.fromEntries(rows.map((row, i) => [i + 1, row]));

/** The same table for each of several variants, such as those of an event. */
export const tablePerVariant = <Variant, Rows>(
  variants: Record<number, Variant>,
  rowsOf: (variant: Variant, id: number) => Rows,
): Record<number, Rows> =>
  Object.fromEntries(Object.entries(variants).map(([id, variant]) => [id, rowsOf(variant, Number(id))]));

/** Odds are ten-thousandths of a draw. */
export function checkOdds(whose: string, odds: readonly number[]) {
  if (odds.reduce((sum, one) => sum + one, 0) !== 10_000)
    throw new Error(`the chances of ${whose} don't add up to the whole`);
}
