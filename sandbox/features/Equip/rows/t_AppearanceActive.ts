/*
 * Makes one weapon appearance for each material, with a picture for every career.
 */
import { AppearanceType } from "../../../../src/GamePackage/Configs/GameDefType/AppearanceType";
import type { AppearanceRow } from "../../Appearance/appearanceCatalogue";
import { careers, WEAPONS } from "../../Career/careers";
import { materials } from "../equipmentCatalogue";

const weaponsOf = (quality: number) =>
  Object.fromEntries(careers.map(({ id, type }) => [id, `${WEAPONS[type]}_${quality}`]));

/**
 * The position in `materials` gives id and colour. putOn unlocks appearances by quality, so the
 * materials have to stay in the order of quality.
 */
export default materials.map((material, i) => ({
  type: AppearanceType.Weapon,
  id: i + 1,
  name: `${material}武器`,
  icon: `sword_${i + 1}`,
  icons: weaponsOf(i + 1),
  color: i + 1,
  obtainDesc: `穿戴${material}武器获得`,
  spines: weaponsOf(i + 1),
})) satisfies AppearanceRow[];
