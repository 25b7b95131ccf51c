// What the game server goes by as well.

/** Skills that the mount copy offers between two waves. */
export const OFFERED_SKILL_COUNT = 3;
