// What the game server goes by as well.

export const NAME_LENGTH = 6;
export const NOTICE_LENGTH = 200;
/** A day. */
export const DONATIONS = 5;
