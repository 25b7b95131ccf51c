// Values that the game server uses, too.

/** Number of skills that the mount dungeon offers between two waves. */
export const OFFERED_SKILL_COUNT = 3;
