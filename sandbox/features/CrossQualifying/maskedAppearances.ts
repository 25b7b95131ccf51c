/** Outfits of the opponents in the positioning matches. Players can't own them. */
import { AppearanceType } from "../../../src/GamePackage/Configs/GameDefType/AppearanceType";
import { oneTo } from "../../balance";
import type { AppearanceRow } from "../Appearance/appearanceCatalogue";

const FIRST_ID = 9001;

export const maskedAppearances = oneTo(5).map((number) => ({
  type: AppearanceType.Career,
  id: FIRST_ID + number - 1,
  name: "蒙面选手",
  icon: "career",
  color: 1,
  obtainDesc: "",
  spine: `masked_${number}`,
})) satisfies AppearanceRow[];

/** Each has the same id as the opponent's outfit. */
export const maskedAvatars = maskedAppearances.map(({ spine, ...look }) => ({
  ...look,
  type: AppearanceType.HairColor,
  icon: `face_${spine}`,
  IsActivationShow: 1,
})) satisfies AppearanceRow[];
