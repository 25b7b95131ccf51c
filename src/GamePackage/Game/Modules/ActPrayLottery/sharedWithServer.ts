// Constants of the wishing trees that client and game server share.

/** Index in `wishDatas` of the item that the player wishes for from a wishing tree. No other index is used. */
export const WISH_SLOT = 1;
/**
 * Type of the wishing tree's prize pool whose small prize is guaranteed after some draws. Pools with lower types
 * contain grand prizes.
 */
export const SMALL_GUARANTEE_POND_TYPE = 4;
