// What the game server goes by as well.

/** Things to shorten a research with, at once. */
export const MOST_BOUGHT = 1000;
