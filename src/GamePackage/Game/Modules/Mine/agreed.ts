// What the game server goes by as well.

/** From this depth on the mine is dug by itself for everybody. */
export const AUTOMATIC_FROM = 10_000;
