/*
 * Joins the skills of the neighbouring modules into one flat list and passes on their exports. The
 * equippable skills are not part of either.
 */
import { BACK_SKILLS, HIDDEN_WEAPON_SKILLS, MOUNT_SKILLS } from "./companions";
import { MAGIC_SKILLS } from "./magicEquipment";
import { MOUNT_DUNGEON_SKILLS } from "./mountDungeon";
import { PET_ATTACKS, SQUAD_SKILLS } from "./pets";
import { TREASURE_SKILLS } from "./treasures";

export * from "./companions";
export * from "./magicEquipment";
export * from "./mountDungeon";
export * from "./pets";
export * from "./treasures";

/**
 * The companion and magic skills are arrays by stars, hence `flat`: the six names of
 * `MOUNT_SKILLS` alone yield 66 skills.
 */
export const catalogue = [
  ...Object.values(PET_ATTACKS),
  ...Object.values(SQUAD_SKILLS),
  ...TREASURE_SKILLS.flatMap(({ skills }) => skills),
  ...[MOUNT_SKILLS, HIDDEN_WEAPON_SKILLS, BACK_SKILLS, MAGIC_SKILLS].flatMap((kinds) =>
    Object.values(kinds).flat(),
  ),
  ...MOUNT_DUNGEON_SKILLS,
];
