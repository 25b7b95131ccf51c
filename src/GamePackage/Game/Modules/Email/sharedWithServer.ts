/** A page with fewer is the last. */
export const MAILS_PER_PAGE = 50;
