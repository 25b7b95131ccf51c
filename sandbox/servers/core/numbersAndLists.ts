/**
 * Small helpers without state, for limiting a number, checking an integer's range (both ends
 * included) and splitting a list.
 */
export const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value));

export const isIntegerWithin = (value: number, min: number, max: number) =>
  Number.isInteger(value) && value >= min && value <= max;

export const partition = <One>(all: readonly One[], predicate: (one: One) => boolean) => [
  all.filter(predicate),
  all.filter((one) => !predicate(one)),
];
