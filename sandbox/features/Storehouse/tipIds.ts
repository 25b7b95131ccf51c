/** The row of `t_TipsContent` that says what comes later. */
export const REWARD_KEPT_TIP = 9;
