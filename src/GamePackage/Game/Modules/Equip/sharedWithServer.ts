// Constants of the equipment that client and game server share.

/** Maximum number of characters in the name of an equipment loadout, which is shown on a tab. */
export const MAX_PLAN_NAME_LENGTH = 4;
