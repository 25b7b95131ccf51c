// What the game server goes by as well.

/** Letters on a page of the list; a shorter one is the last. */
export const MAILS_PER_PAGE = 50;
