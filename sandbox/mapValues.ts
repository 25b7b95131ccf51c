/**
 * Builds a new object with the same keys, handing each value, its key and its position to
 * `change`.
 */
export const mapValues = <Name extends string, From, To>(
  object: Record<Name, From>,
  change: (value: From, name: Name, i: number) => To,
) =>
  Object.fromEntries(
    Object.entries<From>(object).map(([name, value], i) => [name, change(value, name as Name, i)]),
  ) as Record<Name, To>;
