/** Other players in a boss valley. */
export const MAX_SHOWN_PLAYERS = 31;
