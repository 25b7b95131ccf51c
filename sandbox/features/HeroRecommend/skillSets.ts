/*
 * Defines the recommended skill sets and resolves their skill names with `equippableSkill`. Ids
 * start at 1 in list order, so inserting a set shifts the later ones.
 */
import type { IconName } from "../../art/skin/icons";
import { type EquippableSkillName, equippableSkill } from "../Battle/skills/equippableSkills";

/**
 * In the first row, the first "fireball" is the icon and the second one a skill.
 */
const SET_DESIGNS: [name: string, icon: IconName, ...members: EquippableSkillName[]][] = [
  ["入门四符", "fireball", "fireball", "icicles", "gust", "boulder"],
  ["攻守有度", "sprout", "whirlwind", "arrows", "goldenBell", "spring"],
  ["星火燎原", "lightning", "firebird", "starfall", "inferno", "firePalm"],
  ["龙吟九霄", "thunder", "thunderclap", "dragon", "thunderstorm", "tide"],
];

/** Only advice: a complete set gives no bonus. */
export const skillSets = SET_DESIGNS.map(([name, icon, ...skillNames], index) => ({
  id: index + 1,
  name,
  icon,
  members: skillNames.map(equippableSkill),
}));
