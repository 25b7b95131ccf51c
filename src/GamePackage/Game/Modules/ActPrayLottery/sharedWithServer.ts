// Constants that the game server uses as well.

/** Index of a tree's only wish in `wishDatas`. */
export const WISH_SLOT = 1;
/** Type of the pool that is guaranteed after a few draws. Lower types have grand prizes. */
export const SMALL_GUARANTEE_POND_TYPE = 4;
