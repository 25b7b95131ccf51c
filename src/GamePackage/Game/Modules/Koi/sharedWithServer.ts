// Constants that the game server uses as well.

export const KOI_MODULE = 136;
