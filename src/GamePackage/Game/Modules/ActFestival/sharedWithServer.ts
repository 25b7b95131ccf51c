// Constants that the game server uses as well.

/** The `type` of caskets with a grand prize. */
export const GREAT_PRIZE_CASKET_TYPE = 3;
