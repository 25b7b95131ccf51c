// What the game server goes by as well.

/** The type of caskets with a great prize. */
export const GREAT_PRIZE_CASKET_TYPE = 3;
