// What the game server goes by as well.

import { SexType } from "../../../Configs/GameDefType/SexType";

export const MAX_PLAYER_NAME_LENGTH = 6;

/** The picture of a player. Of the two that everybody has, "0" and "-1", a woman's is the second. */
export const headPictureOf = (chosen: string, sex: SexType) =>
  chosen === "0" && sex === SexType.Female ? "-1" : chosen;
