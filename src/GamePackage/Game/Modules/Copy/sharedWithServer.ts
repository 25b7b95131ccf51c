// Constants of the dungeons that client and game server share.

/** Number of skills that the mount dungeon offers between two waves. */
export const OFFERED_SKILL_COUNT = 3;
