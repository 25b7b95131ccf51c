/**
 * Skills for the things that a player collects. The features that own those things pick from here; every text tells
 * what its skill does, and is shown as it stands.
 */
import { BACK_SKILLS, HIDDEN_WEAPON_SKILLS, MOUNT_SKILLS } from "./companions";
import { MAGIC_SKILLS, TRIAL_SKILLS } from "./magic";
import { PET_ATTACKS, SQUAD_SKILLS } from "./pets";
import { TREASURE_SKILLS } from "./treasures";

export * from "./companions";
export * from "./magic";
export * from "./pets";
export * from "./treasures";

export const catalogue = [
  ...Object.values(PET_ATTACKS),
  ...Object.values(SQUAD_SKILLS),
  ...TREASURE_SKILLS.flatMap(({ skills }) => skills),
  ...[MOUNT_SKILLS, HIDDEN_WEAPON_SKILLS, BACK_SKILLS, MAGIC_SKILLS].flatMap((kinds) =>
    Object.values(kinds).flat(),
  ),
  ...TRIAL_SKILLS,
];
