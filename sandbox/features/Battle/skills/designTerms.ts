/*
 * Gathers the vocabulary for skill designs in one import: the game's enums, some under shorter
 * names such as `Rule`, `Aim` and `Special`, the buff helpers and the design format. It adds the
 * basic attack and a few shared values.
 */
import { SkillType } from "../../../../src/GamePackage/Game/Modules/Battle/Skill/skillEnums";
import type { SkillEffectName } from "../../../art/effects/battle";
import type { Skill } from "./skillFormat";

export { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
export { DamageType, FightType } from "../../../../src/GamePackage/Game/Modules/Battle/Const/enums";
export { PassiveRuleKind as Rule } from "../../../../src/GamePackage/Game/Modules/Battle/Skill/Collection/PassiveRuleKind";
export {
  BuffMoment,
  BuffType,
  DamageFormula,
  SkillTargetType as Aim,
  SkillTrigger as Special,
  SkillType,
} from "../../../../src/GamePackage/Game/Modules/Battle/Skill/skillEnums";
export * from "./buffs";
export * from "./skillFormat";

/** Without a cooldown: it is repeated at the fighter's attack speed. */
export const normalAttack = (id: number, look: SkillEffectName): Skill => ({
  id,
  name: "普通攻击",
  icon: "attack",
  type: SkillType.NormalAttack,
  look,
  damage: 100,
});

/**
 * To be spread into a design. Without the explicit range, eight targets would give a width of 120
 * * 8 = 960.
 */
export const WHOLE_FIELD = { targets: 8, range: 900 };

/** Values of the column `tag`, also used by the texts "pet_type…". */
export const PET_TAG = { omen: 1, bird: 2, water: 3, spirit: 4, beast: 5, insect: 6 };
