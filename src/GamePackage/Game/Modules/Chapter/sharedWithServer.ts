/** The boss fight's id is that of the chapter's other fight plus this number. */
export const BOSS_FIGHT_ID_OFFSET = 10_000_000;
