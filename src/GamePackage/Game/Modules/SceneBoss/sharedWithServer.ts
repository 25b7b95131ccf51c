// What the game server goes by as well.

/** So many people of a valley are drawn besides the player. */
export const MAX_SHOWN_PLAYERS = 31;
