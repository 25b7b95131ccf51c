/** Number of archives into which the content build packs the design tables; the client loads as many. */
export const MAIN_ARCHIVES = 6;
/** Number of archives for the table of fights, which is the largest. */
export const FIGHT_ARCHIVES = 4;
