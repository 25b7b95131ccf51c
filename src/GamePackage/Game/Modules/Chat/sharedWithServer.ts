// What the game server goes by as well.

/** The kind of share of a message without one. */
export const PLAIN_TEXT_SHARE = 9;

/** What the server's news say first, by its id in `t_boardingMsg`. */
export const WELCOME_NEWS_ID = 1010000;
