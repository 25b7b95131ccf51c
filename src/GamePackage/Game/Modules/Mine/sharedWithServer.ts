// Values of the mine that the game server uses, too.

/** Depth of the mine in metres from which everybody can dig automatically, also without the privilege card. */
export const AUTO_MINING_DEPTH = 10_000;
