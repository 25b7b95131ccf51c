// What the game server goes by as well.

/** Cards on a layer. */
export const CARDS_PER_LAYER = 16;
