/** Other players in a boss valley. */
export const MAX_SHOWN_PLAYERS = 31;

/** In `sceneInfos`, in place of a scene type: the first kills that were rewarded, by boss instead of tier. */
export const FIRST_KILLS = 0;
