/** Row of `t_TipsContent`. */
export const REWARD_KEPT_TIP = 9;
