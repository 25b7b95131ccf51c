export const clamp = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value));

/** For what a client sends, which may be anything. */
export const isWithin = (value: number, least: number, most: number) =>
  Number.isInteger(value) && value >= least && value <= most;

/** A list as messages carry `*Entry(id)`. */
export const byId = <Entry extends { id: number }>(all: readonly Entry[]) =>
  Object.fromEntries(all.map((one) => [one.id, one]));
