/** Index in `wishDatas`. No other is used. */
export const WISH_SLOT = 1;
/** Type of the pool whose small prize is guaranteed after some draws. Pools with lower types contain grand prizes. */
export const SMALL_GUARANTEE_POND_TYPE = 4;
