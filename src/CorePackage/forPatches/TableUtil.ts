/*
 * Sorts, copies, searches and edits lists that may be arrays or objects with numeric keys. Sort
 * keys are turned into a comparison by `comparisonOf` or `plainComparisonOf`, which differ in
 * direction and in their treatment of missing values. `sortValues` applies the comparison to
 * either kind of container. Insertion into numbered objects goes through `insertFrom`, and
 * `firstKey` decides whether such an object starts at 0 or 1. Many methods change their argument
 * and also return it, so a returned container is often not a copy.
 */
import { deepCopy, isRecord } from "../Utils/deepCopy";

/** Numeric keys of an object start at 0 or 1. */
export type Table<Value = any> = Value[] | Record<string | number, Value>;

/**
 * Keys are tried in order; the first one in which two items differ decides.
 */
export interface SortKey {
  /** A property; with `level` a path such as "data.lv". */
  key: string;
  /** Despite its name, true means descending, except in `sortArrayByCondition`, `insertSort` and `quickSort`. */
  asc?: boolean;
  level?: boolean;
}

type Comparison = (a: any, b: any) => number;

/** 5 and "5" count as equal. @published */
export class TableUtil {
  /**
   * Entries are never removed, so a name must stand for the same sort keys everywhere.
   */
  private static comparisons = new Map<string, Comparison>();

  /**
   * In place. A missing value counts as 0. With `cacheName`, the keys of the first call are used for all later calls
   * with the same name.
   */
  static sortByMap<Sorted extends Table | undefined>(
    container: Sorted,
    keys: SortKey[] = [],
    cacheName?: string,
  ): Sorted {
    if (keys.length === 0) return container;
    if (!cacheName) return sortValues(container, comparisonOf(keys));
    const comparison = TableUtil.comparisons.get(cacheName) ?? comparisonOf(keys);
    TableUtil.comparisons.set(cacheName, comparison);
    return sortValues(container, comparison);
  }

  /** In place. */
  static sort<Sorted extends Table | undefined>(
    container: Sorted,
    goesFirst = (a: any, b: any): unknown => a < b,
  ): Sorted {
    // Asks in both directions, so that items of which neither goes first count as equal and keep
    // their order.
    return sortValues(container, (a, b) => (goesFirst(a, b) ? -1 : goesFirst(b, a) ? 1 : 0));
  }

  /** In place, larger values first. `reverse` returns a copy, smaller ones first. */
  static sortBy<Item>(list: Item[] | undefined, member: keyof Item & string, reverse = false): Item[] {
    if (!list?.length) return [];
    // `asc: true` means descending in `sortByMap`.
    TableUtil.sortByMap(list, [{ key: member, asc: true }]);
    // Even with `reverse`, the given list has already been sorted in place, larger values first.
    return reverse ? list.toReversed() : list;
  }

  static sortArrayByCondition(list: unknown[], keys: SortKey[]) {
    list.sort(plainComparisonOf(keys));
  }

  /**
   * The same function under a second name; it works detached because it doesn't use `this`.
   */
  static insertSort = TableUtil.sortArrayByCondition;

  static quickSort(list: unknown[], _length: number, first: number, last: number, keys: SortKey[]) {
    // `last` is inclusive. The range is sorted as a copy and then written back, so items outside
    // it don't move.
    const range = list.slice(first, last + 1).sort(plainComparisonOf(keys));
    for (const [index, item] of range.entries()) list[first + index] = item;
  }

  static DeepCopy = deepCopy;

  static Clone<Source extends object>(source: Source, target: object = {}): Source {
    // Copies one level only: nested objects are shared. Other members of `target` are kept.
    for (const key in source) (target as Source)[key] = source[key];
    return target as Source;
  }

  /** Arrays are shared, not copied. */
  static deepcopyForkeyValue<Source>(source: Source, target: Record<string, unknown> = {}): Source {
    if (!source) return source;
    for (const key in source) {
      const value = source[key];
      // The nested call gets no target, so it builds a new object and doesn't merge into an
      // existing one.
      target[key] = isRecord(value) ? TableUtil.deepcopyForkeyValue(value) : value;
    }
    return target as Source;
  }

  static copyJson<Value>(value: Value): Value {
    // Only for plain data: functions and undefined members get lost, dates become texts, and
    // cycles throw.
    return JSON.parse(JSON.stringify(value));
  }

  /** Changes don't reach `source`. A value that is changed to 0, false or an empty text is still read from `source`. */
  static copyProxyObject<Source extends object>(source: Source): Source {
    return new Proxy({} as Source, {
      // There is no handler for writing, so written values land in the empty target. `Object.keys`
      // and `in` also see only that target, not the members of `source`.
      get: (written, key) => Reflect.get(written, key) || Reflect.get(source, key),
    });
  }

  static GetTableLen(table: object = {}) {
    return Object.keys(table).length;
  }

  static nums(table: object = {}) {
    let count = 0;
    // `for...in` also counts inherited enumerable keys, unlike `GetTableLen`.
    for (const _key in table) count++;
    return count;
  }

  static isEmpty(table: object = {}) {
    return Object.keys(table).length === 0;
  }

  /** Returns the key as a text, even for arrays. */
  static indexof(table: Table, value: unknown) {
    return Object.keys(table).find((key) => isSame((table as any)[key], value)) ?? -1;
  }

  static Exist(table: Table | undefined, value: unknown) {
    return TableUtil.indexof(table ?? [], value) !== -1;
  }

  static hasValue(table: Table, value: unknown) {
    return TableUtil.Exist(table, value);
  }

  static kIn(table: object | undefined, key: string | number) {
    return table !== undefined && key in table;
  }

  static reverseTable<Item>(list: Item[]): Item[] {
    return list.toReversed();
  }

  /**
   * Without a position, the last item is removed; an empty list gives undefined.
   */
  static remove<Item>(list: Item[], position = list.length - 1): Item | undefined {
    return list.splice(position, 1)[0];
  }

  static insert(list: any[] | undefined, valueOrPosition: any, value?: unknown) {
    if (!list) return;
    // With two arguments the second is the value; with three it is the position. So undefined
    // can't be inserted at a position.
    if (value === undefined) list.push(valueOrPosition);
    else list.splice(valueOrPosition, 0, value);
  }

  static insertTo(container: Table, position: number, value: unknown) {
    // Objects are treated as starting at key 1.
    if (Array.isArray(container)) container.splice(position, 0, value);
    else TableUtil.insertNumTable(container, position, value);
  }

  static push(container: Table, value: unknown) {
    if (Array.isArray(container)) container.push(value);
    else container[TableUtil.GetTableLen(container) + firstKey(container)] = value;
  }

  static concat(list: unknown[], separator: unknown = "") {
    return list.join(String(separator));
  }

  static toArray<Value>(container: Table<Value> = []): Value[] {
    // An array is returned itself, not as a copy, so changes to the result reach the container.
    return Array.isArray(container) ? container : Object.values(container);
  }

  /** Renumbers the keys. */
  static changeToTable<Value>(container: Table<Value>): Table<Value> {
    if (Array.isArray(container)) return container;
    const first = firstKey(container);
    // Builds a new object, while an array comes back unchanged. Keys 2 and 5 become 1 and 2.
    return Object.fromEntries(Object.values(container).map((value, index) => [first + index, value]));
  }

  /** For tables whose keys start at 1. Without a position, the value gets the first free number. */
  static insertNumTable(table: Record<number, any>, valueOrPosition: any, value?: unknown) {
    return insertFrom(1, table, valueOrPosition, value);
  }

  /**
   * Like `insertNumTable`, but for tables whose keys start at 0.
   */
  static insertNumTable1(table: Record<number, any>, valueOrPosition: any, value?: unknown) {
    return insertFrom(0, table, valueOrPosition, value);
  }

  /** For tables whose keys start at 1. Without a position, the last value is removed. */
  static removeNumTable(table: Record<number, any>, position = 0) {
    let last = 0;
    // Counts up to the first missing or falsy value, so entries after a gap are left alone.
    while (table[last + 1]) last++;
    if (last === 0) return table;
    // Moves later values down by one, after which the last key is left over. Removing 2 from keys
    // 1 to 3 puts the third value at 2 and deletes 3. Position 0 skips the loop, so only the last
    // key goes.
    for (let key = Number(position); key > 0 && key < last; key++) table[key] = table[key + 1];
    delete table[last];
    return table;
  }

  /**
   * Positions start at 0 here, and the default removes the first item, not the last.
   */
  static removeNumTable1<Item>(list: Item[], position = 0) {
    list.splice(position, 1);
    return list;
  }

  static randomSortArray<Value>(container: Table<Value>): Value[] {
    // Copied because each draw below takes a value out, which would otherwise empty the caller's
    // array.
    const left = [...TableUtil.toArray(container)];
    return Array.from(
      { length: left.length },
      () => left.splice(Math.floor(Math.random() * left.length), 1)[0],
    );
  }

  /** Adds up the amounts of equal items. */
  static getReward(lists: { type: number; code: number; amount: number }[][], multiplier = 1) {
    const total = new Map<string, { type: number; code: number; amount: number }>();
    for (const { type, code, amount } of lists.flat()) {
      // The space keeps pairs apart: type 1 with code 23 and type 12 with code 3 would otherwise
      // share a key.
      const key = `${type} ${code}`;
      // Starts a new object with amount 0, so the rewards passed in aren't changed.
      const entry = total.get(key) ?? { type: Number(type), code: Number(code), amount: 0 };
      entry.amount += Number(amount) * (multiplier || 1);
      total.set(key, entry);
    }
    return [...total.values()];
  }
}

/**
 * Missing containers are returned as they are, which lets callers pass undefined.
 */
function sortValues<Sorted extends Table | undefined>(container: Sorted, comparison: Comparison): Sorted {
  if (!container) return container;
  if (Array.isArray(container)) {
    container.sort(comparison);
    return container;
  }
  const first = firstKey(container);
  // `Object.values` makes a separate array, so writing back can't disturb the sorting. The keys
  // must run without gaps from the first one; otherwise values would be written beside the old
  // ones.
  Object.values(container)
    .sort(comparison)
    .forEach((value, index) => {
      (container as Record<number, unknown>)[first + index] = value;
    });
  return container;
}

function plainComparisonOf(keys: SortKey[]): Comparison {
  return (a, b) => {
    // A missing value is neither smaller nor larger than another, so such a key is skipped and the
    // next one decides. Two texts are compared as texts: "10" comes before "9".
    const deciding = keys.find(({ key }) => a[key] < b[key] || a[key] > b[key]);
    if (!deciding) return 0;
    // With `asc`, a = 1 and b = 2 give true === true, so -1 and a goes first. Without it, the
    // result is 1.
    return a[deciding.key] < b[deciding.key] === !!deciding.asc ? -1 : 1;
  };
}

function comparisonOf(keys: SortKey[]): Comparison {
  const steps = keys.map(({ key, asc, level }) => {
    const path = key.split(".");
    // `?.` lets a path end early: "data.lv" of an item without `data` reads as 0.
    const read = level
      ? (item: any) => path.reduce((value, name) => value?.[name], item) || 0
      : (item: any) => item[key] || 0;
    // For 7 against 5, `asc` gives -1, which puts the larger 7 first.
    return { read, ifLarger: asc ? -1 : 1 };
  });
  return (a, b) => {
    for (const { read, ifLarger } of steps) {
      const left = read(a);
      const right = read(b);
      // Equality is tested first, so that 5 and "5" pass on to the next key.
      if (!isSame(left, right)) return left > right ? ifLarger : -ifLarger;
    }
    return 0;
  };
}

function insertFrom(first: number, table: Record<number, any>, valueOrPosition: any, value?: unknown) {
  let key = first;
  let moving = value;
  // Without a position, the value goes to the first key that is free or holds a falsy value.
  if (value === undefined) {
    while (table[key]) key++;
    moving = valueOrPosition;
  } else key = Number(valueOrPosition);
  // Puts the value in and carries the displaced one to the next key until nothing is displaced.
  // Inserting at 1 in {1: a, 2: b} moves a to 2 and b to 3. The loop runs at least once, so even 0
  // or an empty text is inserted.
  do {
    const displaced = table[key];
    table[key++] = moving;
    moving = displaced;
  } while (moving);
  return table;
}

function firstKey(table: Table) {
  // An empty table counts as starting at 1, and so does one whose value at 0 is falsy.
  return (table as any)[0] ? 0 : 1;
}

function isSame(a: unknown, b: unknown) {
  // biome-ignore lint/suspicious/noDoubleEquals: servers and tables send the same number as 5 and as "5"
  return a == b;
}
