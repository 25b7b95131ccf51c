export const clamp = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value));

/** Whether a value is an integer from `least` to `most`. For numbers from clients, which may send any value. */
export const isIntegerWithin = (value: number, least: number, most: number) =>
  Number.isInteger(value) && value >= least && value <= most;

/** Splits a list into the elements that fulfil the condition, and the others. */
export const partition = <One>(all: readonly One[], predicate: (one: One) => boolean) => [
  all.filter(predicate),
  all.filter((one) => !predicate(one)),
];
