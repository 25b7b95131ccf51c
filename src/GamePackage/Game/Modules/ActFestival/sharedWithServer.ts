/** `type` in the caskets' data table. */
export const GREAT_PRIZE_CASKET_TYPE = 3;
