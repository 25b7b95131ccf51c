/** Metres from which automatic digging doesn't need the privilege card. */
export const AUTO_MINING_DEPTH = 10_000;
