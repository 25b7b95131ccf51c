// Constants of the chapters that client and game server share.

/**
 * Each chapter has a fight against monsters and one against a boss. The boss fight's id is the other one's plus this
 * number.
 */
export const BOSS_FIGHT_ID_OFFSET = 10_000_000;
