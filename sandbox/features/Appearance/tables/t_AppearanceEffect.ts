import type { SkillEffectName } from "../../../art/effects/battle";
import { table } from "../../../table";
import { skillEffectId } from "../../Battle/skills/animationAndSoundRows";
import { careers } from "../../Career/careers";

const ATTACK_EFFECTS: Record<number, SkillEffectName> = {
  1: "brocadeBlade",
  2: "shadowSword",
  3: "snowBlade",
};

/**
 * Effects of the normal attack, by the id of the worn outfit and the career. Weapon appearances with the same ids have
 * these effects too, because the client looks up both kinds here.
 */
export default table({
  key: "id",
  rows: Object.entries(ATTACK_EFFECTS).map(([id, effect]) => ({
    id: Number(id),
    effectId: Object.fromEntries(careers.map((career) => [career.id, skillEffectId(effect)])),
  })),
});
