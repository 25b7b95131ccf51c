/** The dans of all contests, from the lowest: a fighter's tablet is cut from what they have earned. */
export const DANS = "竹牌 木牌 石牌 铁牌 铜牌 银牌 金牌 玉牌".split(" ");

/** The players who meet in one room; a real one who comes later finds a place too. */
export const GROUP_SIZE = 20;
/** So many of a room go up a dan in the end, and so many down. */
export const PROMOTION_COUNT = 5;
