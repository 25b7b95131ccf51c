// What the game server goes by as well.

/** Cards on a layer. */
export const CELLS = 16;
