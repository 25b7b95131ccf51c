// What the game server goes by as well.

/** Where the one wish of a lottery stands. */
export const WISH_SLOT = 1;
/** The type of ponds with a small guarantee. Those before it give great prizes. */
export const SMALL_GUARANTEE_POND_TYPE = 4;
