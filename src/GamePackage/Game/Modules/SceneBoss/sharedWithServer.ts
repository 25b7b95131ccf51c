// Values that the game server uses, too.

/** Maximum number of other players drawn in a valley. */
export const MAX_SHOWN_PLAYERS = 31;
