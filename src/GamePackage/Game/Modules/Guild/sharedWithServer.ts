export const MAX_GUILD_NAME_LENGTH = 6;
export const MAX_NOTICE_LENGTH = 200;
export const DONATIONS_PER_DAY = 5;
/** Levels of the guild's trial that bring the guild boxes of rewards. */
export const BOX_LEVELS = [40, 80, 100];
