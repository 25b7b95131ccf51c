/** In the mount dungeon, between two waves. */
export const OFFERED_SKILL_COUNT = 3;
