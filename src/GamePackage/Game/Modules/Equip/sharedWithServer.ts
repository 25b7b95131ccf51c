// What the game server goes by as well.

/** Of a plan of equipment, which stands on a tab. */
export const LONGEST_PLAN_NAME = 4;
