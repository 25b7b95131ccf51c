// Constants that the game server uses, too.

/** Value of `shareType` in a chat message that shares nothing. */
export const PLAIN_TEXT_SHARE = 9;

/** Id of the chat's welcome message in `t_boardingMsg`. */
export const WELCOME_NEWS_ID = 1010000;
