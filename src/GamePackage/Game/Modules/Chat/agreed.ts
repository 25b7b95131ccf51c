// What the game server goes by as well.

/** The kind of share of a message without one. */
export const WORDS = 9;
