/**
 * Exports one numeric limit and imports nothing, so loading it pulls in no other module.
 */
export const MAX_SPEED_UPS_AT_ONCE = 1000;
