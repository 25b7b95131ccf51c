import { SexType } from "../../../Configs/GameDefType/SexType";

export const MAX_PLAYER_NAME_LENGTH = 6;

/** "0" is the default, "-1" that of female players. */
export const headPictureOf = (chosen: string, sex: SexType) =>
  chosen === "0" && sex === SexType.Female ? "-1" : chosen;
