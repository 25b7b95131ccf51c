// Constants of the lamp pond that the game server uses as well.

export const KOI_MODULE = 136;
