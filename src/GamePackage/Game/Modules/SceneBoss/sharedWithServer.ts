// Values of the boss valleys that the game server uses, too.

/** Maximum number of other players drawn in a boss valley. */
export const MAX_SHOWN_PLAYERS = 31;
