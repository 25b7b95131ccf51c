// Constants of the battle passes that the game server uses as well.

/** Days after which a battle pass starts over. */
export const PASS_PERIOD_DAYS = 30;
/** Number of extra levels after a battle pass's last normal one. All have the same reward. */
export const EXTRA_LEVELS = 20;
