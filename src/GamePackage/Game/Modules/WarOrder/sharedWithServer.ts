// What the game server goes by as well.

/** Days after which a pass begins anew. */
export const PASS_PERIOD_DAYS = 30;
/** The last levels of a pass pay the same thing each, for who has all the others. */
export const EXTRA_LEVELS = 20;
