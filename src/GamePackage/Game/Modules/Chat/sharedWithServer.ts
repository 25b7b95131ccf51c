// Constants of the chat that client and game server share.

/** Value of `shareType` in a chat message that shares nothing. */
export const PLAIN_TEXT_SHARE = 9;

/** Id of the chat's welcome message in `t_boardingMsg`. */
export const WELCOME_NEWS_ID = 1010000;
