// What the game server goes by as well.

/** What a chapter's boss fight has more in its id than the fight against its monsters. */
export const BOSS_FIGHT = 10_000_000;
