// Constants of the wishing trees that client and game server share.

/** Index in `wishDatas` of the item that the player wishes for. A wishing tree has only this one. */
export const WISH_SLOT = 1;
/**
 * Type of the wishing tree's prize pool with the small prize that is guaranteed after some draws. Pools of lower types
 * have grand prizes.
 */
export const SMALL_GUARANTEE_POND_TYPE = 4;
