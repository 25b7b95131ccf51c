// What the game server goes by as well.

export const KOI_MODULE = 136;
