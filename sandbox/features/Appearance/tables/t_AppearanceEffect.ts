import type { SkillEffectName } from "../../../art/effects/battle";
import { table } from "../../../table";
import { effectId } from "../../Battle/skills/skillEffects";
import { careers } from "../../Career/careers";

const BLOWS: Record<number, SkillEffectName> = { 1: "brocadeBlade", 2: "shadowSword", 3: "snowBlade" };

/** How the normal attack looks in an outfit, by career. The ids of weapons' looks are looked up here too. */
export default table({
  key: "id",
  rows: Object.entries(BLOWS).map(([id, look]) => ({
    id: Number(id),
    effectId: Object.fromEntries(careers.map((career) => [career.id, effectId(look)])),
  })),
});
