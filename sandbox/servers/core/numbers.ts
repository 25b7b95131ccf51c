export const clamp = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value));

/** For what a client sends, which may be anything. */
export const isIntegerWithin = (value: number, least: number, most: number) =>
  Number.isInteger(value) && value >= least && value <= most;

/** Those who are so, and the others. */
export const partition = <One>(all: readonly One[], isSo: (one: One) => boolean) => [
  all.filter(isSo),
  all.filter((one) => !isSo(one)),
];
