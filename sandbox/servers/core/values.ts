export const clamp = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value));

/** For what a client sends, which may be anything. */
export const isWithin = (value: number, least: number, most: number) =>
  Number.isInteger(value) && value >= least && value <= most;
