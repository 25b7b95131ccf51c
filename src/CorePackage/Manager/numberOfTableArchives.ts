/**
 * For all tables except that of the fights and those that are needed early. The content build packs this many, and the
 * client loads them.
 */
export const MAIN_ARCHIVES = 6;
export const FIGHT_ARCHIVES = 4;
