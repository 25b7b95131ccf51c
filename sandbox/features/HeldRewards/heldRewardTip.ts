/** Row of `t_TipsContent`: a reward is held back until the player can use it. */
export const REWARD_KEPT_TIP = 9;
