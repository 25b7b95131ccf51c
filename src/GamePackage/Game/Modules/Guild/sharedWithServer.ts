// What the game server goes by as well.

export const MAX_GUILD_NAME_LENGTH = 6;
export const MAX_NOTICE_LENGTH = 200;
/** A day. */
export const DONATIONS_PER_DAY = 5;
/** Each level of the trial's bell that is among these brings a box, once it is beaten. */
export const BOX_LEVELS = [40, 80, 100];
