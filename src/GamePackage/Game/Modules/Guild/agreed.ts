// What the game server goes by as well.

export const NAME_LENGTH = 6;
export const NOTICE_LENGTH = 200;
/** A day. */
export const DONATIONS = 5;
/** Each level of the trial's bell that is among these brings a box, once it is beaten. */
export const BOX_LEVELS = [40, 80, 100];
