// What the game server goes by as well.

/** Days after which a pass begins anew. */
export const PERIOD = 30;
/** The last levels of a pass pay the same thing each, for who has all the others. */
export const EXTRA = 20;
