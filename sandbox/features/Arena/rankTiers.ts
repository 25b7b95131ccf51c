/** Names of the rank tiers ("dan") in all arenas, from the lowest. Each is a tablet of another material. */
export const DANS = "竹牌 木牌 石牌 铁牌 铜牌 银牌 金牌 玉牌".split(" ");

/** Number of players in a new arena group. On the ladder, real players who join the group later are added to these. */
export const GROUP_SIZE = 20;
/**
 * Number of players in an arena group of 20 who are promoted to the next rank tier at the end, and number of those who
 * are demoted.
 */
export const PROMOTION_COUNT = 5;
