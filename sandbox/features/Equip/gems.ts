import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import type { IconName } from "../../art/skin/icons";

const { attack, hp, defense, crit } = FightAttrType;

/** Each hole takes one type of gem. */
export const gemTypes: { name: string; icon: IconName; attribute: FightAttrType; value: number }[] = [
  { name: "赤焰符石", icon: "ruby", attribute: attack, value: 60 },
  { name: "翠玉符石", icon: "emerald", attribute: hp, value: 600 },
  { name: "碧海符石", icon: "sapphire", attribute: defense, value: 12 },
  { name: "紫霄符石", icon: "amethyst", attribute: crit, value: 20 },
];

export const GEM_LEVELS = 10;
/** So many gems make one of the next level. */
export const GEMS_TO_MERGE = 3;

export const gems = gemTypes.flatMap(({ name, icon, attribute, value }, i) =>
  Array.from({ length: GEM_LEVELS }, (_, k) => ({
    code: 35_000 + 100 * (i + 1) + k + 1,
    type: i + 1,
    level: k + 1,
    name,
    icon,
    attribute,
    // Merging must pay: three small gems give less than the one they make.
    value: attribute === crit ? value * (k + 1) : value * Math.round(1.8 ** k * 10) * 0.1,
  })),
);
