/*
 * Casts the further skills that a cast brings about, and applies the side effects that come with a
 * cast. castFollowUps goes through the caster's passive rules and then the skill's own echo, and
 * starts new casts through castFollowUp. afterCast shortens cooldowns by emitting events, removes
 * labelled buffs and lets a pet's cast trigger skills of its owner. The rules live in the caster's
 * collectionSkillManager, whose counters carry over from one cast to the next.
 */
import { BattleCampType, BattleRecordMarkType, DamageType, EntityType } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import { BattleConfigUtil } from "./BattleConfigUtil";
import { HUNDRED_PERCENT, SkillTrigger, SkillType } from "./skillEnums";
import { type SkillRow, skillRow } from "./skillRows";

/** Battle seconds. */
const ECHO_DELAY = 1;

/**
 * Rules that react to attacks pass this on as typeOf, so a normal attack they cast still counts as
 * Ordinary.
 */
export const damageTypeOf = ({ skillType }: SkillRow) =>
  skillType === SkillType.NormalAttack ? DamageType.Ordinary : DamageType.Use;

/** Follow-up skills have no follow-ups of their own. */
export function castFollowUps(type: DamageType, caster: Entity, skill: SkillRow, level: number) {
  const { battleUtil, collectionSkillManager: rules } = caster;

  for (const { skillId, chance } of rules.continuousSkillBag.get(skill.skillId) ?? [])
    if (caster.rollChance(chance, BattleRecordMarkType.effect_1, skill.skillId))
      castFollowUp(caster, skillId, level);

  for (const { chance, skillId, damageTypes } of rules.roleAttackRatioUseSkill) {
    const nobody = { campType: BattleCampType.Not, entityId: 0, battleUtil };
    const key = { target: nobody, type: BattleRecordMarkType.effect_2, skillId };
    if (damageTypes.includes(type) && battleUtil.proxyIsLottery(chance, HUNDRED_PERCENT, key))
      castFollowUp(caster, skillId, 0, damageTypeOf);
  }

  // With every at 3, the third matching cast triggers the skill and the count starts over. Casts
  // of other damage types don't advance the counter.
  for (const rule of rules.roleAttackTimesUseSkill) {
    if (!rule.damageTypes.includes(type) || ++rule.counter < rule.every) continue;
    rule.counter = 0;
    castFollowUp(caster, rule.skillId, 0, damageTypeOf);
  }

  // The comparison of ids keeps a skill in the list from casting itself a second time.
  if (skill.activeSkill === 1 && skill.skillType === SkillType.Skill)
    for (const next of rules.useSkillNextSkill)
      if (next.skillId !== skill.skillId) castFollowUp(caster, next.skillId, next.level);

  const echo = BattleConfigUtil.isHasTriggerTypeInSkill(skill, SkillTrigger.Echo);
  // Leaving here skips whatever comes below, so only code for the echo may follow.
  if (!echo) return;
  const [isOn, echoId, chance] = echo.triggerPara2.map(Number);
  // The chance is drawn at the time of the cast, and only the echo itself is delayed.
  if (isOn && caster.rollChance(chance, BattleRecordMarkType.effect_1, skill.skillId))
    caster.after(ECHO_DELAY, () => {
      rules.updateTriggerSkillTime(echo.triggerPara);
      castFollowUp(caster, echoId, level);
    });
}

function castFollowUp(caster: Entity, skillId: number, level: number, typeOf?: typeof damageTypeOf) {
  const next = skillRow(skillId);
  if (next)
    caster.skillUtil.playSkill(typeOf?.(next) ?? DamageType.Use, caster, next, level, undefined, false);
}

/** Also called for follow-up skills. */
export function afterCast(caster: Entity, skill: SkillRow) {
  const { party, battleUtil, followTargetObj: owner } = caster;
  const byRank = caster.collectionSkillManager.useQualitySkillReduceLongTimeRationTable.get(skill.skillRank);
  if (byRank !== undefined)
    battleUtil.eventUtil.emit("Battle_Reduce_LongSkillCD", [party, skill.skillRank, byRank]);

  // The event carries the factor that remains: a cut of 2000 is sent as 0.8. The -1 takes the
  // place of a skill rank.
  const [cut] = BattleConfigUtil.triggerNumbers(skill, SkillTrigger.ShortensLongestCooldown);
  if (cut) battleUtil.eventUtil.emit("Battle_Reduce_LongSkillCD", [party, -1, 1 - cut / HUNDRED_PERCENT]);

  const labels = BattleConfigUtil.isHasTriggerTypeInSkill(skill, SkillTrigger.Cleanse)?.triggerPara2;
  if (labels?.[0]) cleanse(caster, labels);

  if (caster.entityType !== EntityType.Pet || !owner?.isValid) return;
  // The pet draws the chance, but its owner casts the skill.
  for (const { chance, skillId } of owner.collectionSkillManager.oddsTriggerSkillByPetAttack)
    if (caster.rollChance(chance, BattleRecordMarkType.effect_5, skill.skillId)) owner.cast(skillId);
}

export function cleanse({ attributeManager }: Entity, labels: readonly (string | number)[]) {
  for (const label of labels) attributeManager.removeBuffByBuffLabel(label);
  // One update after all removals is enough to bring the attributes in line with the remaining
  // buffs.
  attributeManager.updateBuffAttr();
}
