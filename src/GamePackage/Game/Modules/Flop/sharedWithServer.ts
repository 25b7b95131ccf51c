/**
 * Number of cards on a layer, whose places run from 1 to 16.
 */
export const CARDS_PER_LAYER = 16;
