// Constants of the card flip game that the game server uses as well.

/** Number of cards on a layer of the card flip game. */
export const CARDS_PER_LAYER = 16;
