/** After this time, the battle passes with daily tasks and the tower's pass start over. */
export const PASS_PERIOD_DAYS = 30;
/** At the end of a battle pass with daily tasks. All have the same reward. */
export const EXTRA_LEVELS = 20;
