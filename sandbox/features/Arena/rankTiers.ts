/** Names of the rank tiers ("dan") of the ladder and the cross-server contest, from the lowest. */
export const DANS = "竹牌 木牌 石牌 铁牌 铜牌 银牌 金牌 玉牌".split(" ");

export const GROUP_SIZE = 20;
/** At the end of a season or contest stage, this many players of a group are promoted, and as many are demoted. */
export const PROMOTION_COUNT = 5;
