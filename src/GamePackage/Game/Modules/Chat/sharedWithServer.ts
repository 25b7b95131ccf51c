// Constants that the game server uses, too.

/** The `shareType` of a message that shares nothing. */
export const PLAIN_TEXT_SHARE = 9;

/** Id of the welcome message in `t_boardingMsg`. */
export const WELCOME_NEWS_ID = 1010000;
