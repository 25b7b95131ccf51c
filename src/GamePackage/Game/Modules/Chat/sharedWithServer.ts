/** `shareType` of a message that shares nothing. */
export const PLAIN_TEXT_SHARE = 9;

/** In `t_boardingMsg`. */
export const WELCOME_NEWS_ID = 1010000;
