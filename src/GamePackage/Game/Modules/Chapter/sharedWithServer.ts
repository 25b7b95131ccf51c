// Constants that client and game server share.

/** The id of a chapter's boss fight is the id of its monster fight plus this. */
export const BOSS_FIGHT_ID_OFFSET = 10_000_000;
