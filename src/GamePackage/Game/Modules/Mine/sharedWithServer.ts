/** Metres from which everybody can dig automatically, also without the privilege card. */
export const AUTO_MINING_DEPTH = 10_000;
