/** Normal fights have smaller ids: `%` turns a boss fight's id into that of the chapter's normal fight. */
export const BOSS_FIGHT_ID_OFFSET = 10_000_000;
