// Constants that the game server uses as well.

/** Number of cards on a layer. */
export const CARDS_PER_LAYER = 16;
