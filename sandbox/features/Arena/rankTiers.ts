/** Names of the rank tiers ("dan") of the ladder and the cross-server contest, from the lowest. */
export const DANS = "竹牌 木牌 石牌 铁牌 铜牌 银牌 金牌 玉牌".split(" ");

export const GROUP_SIZE = 20;
/**
 * Players of a group who are promoted to the next rank tier at the end of a season or contest stage. The same number is
 * demoted.
 */
export const PROMOTION_COUNT = 5;
