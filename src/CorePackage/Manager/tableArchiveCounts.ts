/**
 * Number of archives for the design tables, except the table of fights and those that are needed early. The content
 * build packs this many, and the client loads them.
 */
export const MAIN_ARCHIVES = 6;
/** Number of archives into which the table of fights, the largest table, is split. */
export const FIGHT_ARCHIVES = 4;
