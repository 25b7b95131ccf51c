// Constants that the game server uses, too.

/** Number of mails per page of the list. A page with fewer is the last. */
export const MAILS_PER_PAGE = 50;
