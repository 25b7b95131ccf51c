/** The dans of all contests, from the lowest: a fighter's tablet is cut from what they have earned. */
export const DANS = "竹牌 木牌 石牌 铁牌 铜牌 银牌 金牌 玉牌".split(" ");
