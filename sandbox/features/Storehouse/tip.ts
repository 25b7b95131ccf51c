/** The row of `t_TipsContent` that says what comes later. */
export const KEPT = 9;
