// Constants of festivals that client and game server share.

/** Value of `type` for caskets with a grand prize. */
export const GREAT_PRIZE_CASKET_TYPE = 3;
