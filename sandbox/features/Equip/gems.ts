import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import type { IconName } from "../../art/skin/icons";
import { CHAPTERS, line, opensAt, pointsOf, rounded, stepAt } from "../../balance";

const { attack, hp, defense, crit } = FightAttrType;

export const GEM_LEVELS = 10;
/** So many gems make one of the next level. */
export const GEMS_TO_MERGE = 3;
/** Each piece has one hole for each type. */
const HOLES_OF_A_TYPE = 10;

/** The chapter at which a player on time wears gems of a level. */
const wornAt = line([
  [1, opensAt.gems + 4],
  [GEM_LEVELS, CHAPTERS],
]);

/** 0 before the first gems are set. */
export const gemLevelWornAt = (chapter: number) => stepAt(wornAt, GEM_LEVELS, chapter);

/** The level of the gems that idle time brings: two below those that are worn. */
export const gemLevelFoundAt = (chapter: number) => Math.max(1, gemLevelWornAt(chapter) - 2);

const points = (kind: "attack" | "hp" | "defense") => (level: number) =>
  rounded(pointsOf("gems", wornAt(level))[kind] / HOLES_OF_A_TYPE);

/** Each hole takes one type of gem. */
export const gemTypes: {
  name: string;
  icon: IconName;
  attribute: FightAttrType;
  value(level: number): number;
}[] = [
  { name: "赤焰符石", icon: "ruby", attribute: attack, value: points("attack") },
  { name: "翠玉符石", icon: "emerald", attribute: hp, value: points("hp") },
  { name: "碧海符石", icon: "sapphire", attribute: defense, value: points("defense") },
  { name: "紫霄符石", icon: "amethyst", attribute: crit, value: (level) => 10 * level },
];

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
