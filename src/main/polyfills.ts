/**
 * The methods of ES2022 and ES2023, and `structuredClone`, for Chromium before 110, Firefox before 115 and Safari
 * before 16. Newer methods of the language aren't in the type checker's `lib`, so no code can use them by mistake.
 */

type List = Pick<unknown[], "length" | "slice" | "findLastIndex"> & Record<number, unknown>;
type Test = (item: unknown, index: number, list: List) => unknown;

function placeOf(list: List, index: number) {
  const whole = Math.trunc(index) || 0;
  return whole < 0 ? whole + list.length : whole;
}

const LIST_METHODS = {
  at(this: List, index: number) {
    return this[placeOf(this, index)];
  },
  findLastIndex(this: List, test: Test, owner?: unknown) {
    let index = this.length - 1;
    while (index >= 0 && !test.call(owner, this[index], index, this)) index--;
    return index;
  },
  findLast(this: List, test: Test, owner?: unknown) {
    return this[this.findLastIndex(test as never, owner)];
  },
  toReversed(this: List) {
    return this.slice().reverse();
  },
  toSorted(this: List, compare?: (a: unknown, b: unknown) => number) {
    return this.slice().sort(compare);
  },
  toSpliced(this: List, ...change: [number, number, ...unknown[]]) {
    const copy = this.slice();
    copy.splice(...change);
    return copy;
  },
  with(this: List, index: number, item: unknown) {
    const copy = this.slice();
    copy[placeOf(copy, index)] = item;
    return copy;
  },
};

/** Unlike the browser's own `structuredClone`, it copies only plain objects and lists. */
function copyOf(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(copyOf);
  if (typeof value !== "object" || !value) return value;
  return Object.fromEntries(Object.entries(value).map(([key, part]) => [key, copyOf(part)]));
}

/** Like the browser's own methods, these don't appear in `for in` loops. */
function addMissing(owner: object, methods: object) {
  for (const [name, value] of Object.entries(methods))
    if (!(name in owner)) Object.defineProperty(owner, name, { value, writable: true, configurable: true });
}

// The newest of these methods: a browser that has it has them all.
if (!("toSorted" in Array.prototype)) {
  addMissing(Array.prototype, LIST_METHODS);
  addMissing(Object.getPrototypeOf(Uint8Array.prototype), LIST_METHODS);
  addMissing(String.prototype, { at: LIST_METHODS.at });
  addMissing(Object, {
    hasOwn: (owner: object, key: PropertyKey) => !!Object.getOwnPropertyDescriptor(owner, key),
  });
  addMissing(globalThis, { structuredClone: copyOf });
}
