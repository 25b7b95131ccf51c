// What the game server goes by as well.

/** What a chapter's boss fight has more in its id than the fight against its monsters. */
export const BOSS_FIGHT_ID_OFFSET = 10_000_000;
