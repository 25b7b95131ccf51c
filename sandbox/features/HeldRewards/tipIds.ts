/** Row of `t_TipsContent` with the message that a reward comes later. */
export const REWARD_KEPT_TIP = 9;
