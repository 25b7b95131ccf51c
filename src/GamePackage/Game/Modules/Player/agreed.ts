// What the game server goes by as well.

export const LONGEST_NAME = 6;
