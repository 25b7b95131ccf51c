// Constants and functions for players' pictures that the game server uses, too.

import { SexType } from "../../../Configs/GameDefType/SexType";

export const MAX_PLAYER_NAME_LENGTH = 6;

/** A player's picture. "0" is the default; for female players it is replaced by "-1". */
export const headPictureOf = (chosen: string, sex: SexType) =>
  chosen === "0" && sex === SexType.Female ? "-1" : chosen;
