/** The name is shown on a tab. */
export const MAX_PLAN_NAME_LENGTH = 4;
