/*
 * Builds the gem list from four types and their levels, deriving each value from the planned
 * strength of the chapter that suits the level. Three types divide that plan among the gems of
 * their type; crit just grows evenly with the level.
 */
import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import type { IconName } from "../../art/skin/icons";
import {
  CHAPTERS_IN_FIRST_HOUR,
  GEM_LEVELS,
  gemChapter,
  gemsOfATypeAt,
  pointsOf,
  roundToSignificant,
  SECONDARY_ATTRIBUTES,
} from "../../balance";

const { attack, hp, defense, crit } = FightAttrType;

/** At which the inserted gems, if all have this level, give the planned strength. */
const balancedChapter = (level: number) => Math.max(CHAPTERS_IN_FIRST_HOUR, gemChapter(level));

/**
 * The plan is for all gems of a type together: 600 attack shared by 20 gems makes 30 for one,
 * before rounding.
 */
const points = (kind: "attack" | "hp" | "defense") => (level: number) =>
  roundToSignificant(pointsOf("gems", balancedChapter(level))[kind] / gemsOfATypeAt(balancedChapter(level)));

export const gemTypes: {
  name: string;
  icon: IconName;
  attribute: FightAttrType;
  value(level: number): number;
}[] = [
  { name: "赤焰符石", icon: "ruby", attribute: attack, value: points("attack") },
  { name: "翠玉符石", icon: "emerald", attribute: hp, value: points("hp") },
  { name: "碧海符石", icon: "sapphire", attribute: defense, value: points("defense") },
  { name: "紫霄符石", icon: "amethyst", attribute: crit, value: (level) => SECONDARY_ATTRIBUTES.gem * level },
];

/**
 * Type 2 at level 3 has code 35203.
 */
export const gems = gemTypes.flatMap(({ name, icon, attribute, value }, i) =>
  Array.from({ length: GEM_LEVELS }, (_, k) => ({
    code: 35_000 + 100 * (i + 1) + k + 1,
    type: i + 1,
    level: k + 1,
    name,
    icon,
    attribute,
    value: value(k + 1),
  })),
);
