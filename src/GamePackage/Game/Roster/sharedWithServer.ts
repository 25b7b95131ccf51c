// What the game server goes by as well.

/** Of a plan of skills, pets or treasures. */
export const LONGEST_PLAN_NAME = 8;
