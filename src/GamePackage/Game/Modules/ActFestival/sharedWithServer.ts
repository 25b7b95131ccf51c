// Constants of festivals that client and game server share.

/** Value of `type` that marks a grand prize in the casket game's data table. */
export const GREAT_PRIZE_CASKET_TYPE = 3;
