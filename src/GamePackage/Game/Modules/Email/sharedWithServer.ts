// Constants of the mailbox that client and game server share.

/** Number of mails per page of the mail list. A page with fewer is the last. */
export const MAILS_PER_PAGE = 50;
