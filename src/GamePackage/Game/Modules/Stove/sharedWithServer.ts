/** The highest minimum quality that players can choose for automatic refining. */
export const STRICTEST_QUALITY = 10;
