// What the game server goes by as well.

/** From this depth on the mine is dug by itself for everybody. */
export const AUTO_MINING_DEPTH = 10_000;
