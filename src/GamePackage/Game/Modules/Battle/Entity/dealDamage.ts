/*
 * Starts attacks and works out their damage. performAttack() collects the extra damage that
 * passive rules add to an ordinary attack and hands it to the skill as context. damageOf() later
 * picks the formula for the damage type, adds those extras and lets both sides react to a critical
 * hit. The rules keep their counters on the attacker, so collecting them changes state.
 */
import { BattleConfigure } from "../Const/BattleConfigure";
import { BattleRecordMarkType, DamageType, type FightType } from "../Const/enums";
import type { Damage } from "../Manager/damage";
import { BuffUtil } from "../Skill/BuffUtil";
import { type ExtraHurt, ON_CRITICAL_HIT } from "../Skill/Collection/CollectionSkillManager";
import { BuffTriggerType, DamageFormula } from "../Skill/skillEnums";
import { type SkillRow, skillRow } from "../Skill/skillRows";
import { share, sum } from "../Tools/bigNumberArithmetic";
import type { Entity } from "./Entity";
import { type DamageContext, hitReactionsOf } from "./takeDamage";

/**
 * Names of AttributeManager methods. A new damage type needs an entry here before damageOf() can
 * handle it.
 */
const PIPELINES = {
  [DamageType.Ordinary]: "ordinaryDamageValue",
  [DamageType.Use]: "useSkillDamageValue",
  [DamageType.Automatic]: "fixedSkillDamageValue",
  [DamageType.Pelt]: "PeltDamageValue",
  [DamageType.BeaBack]: "beaBackDamageValue",
  [DamageType.Sparging]: "spargingDamageValue",
  [DamageType.Deadly]: "useSkillDamageValue",
} as const;

export function performAttack(attacker: Entity, type: DamageType) {
  const { targetObj, skillUtil } = attacker;
  // Also looks for a new target when the present one has no recorded hit points left.
  if (!targetObj?.isValid || targetObj.getRecordHp() === "0")
    attacker.getComp("AttackComponent")?.seekTargetObj?.();
  const attack = skillRow(attacker.attackId);
  if (!attack) return;
  // Only ordinary attacks advance the counters, so combos and counter-attacks use up no extra
  // damage.
  const addHurtList = type === DamageType.Ordinary ? extraHurtsOf(attacker) : [];
  skillUtil.playSkill(type, attacker, attack, 0, addHurtList.length > 0 ? { addHurtList } : undefined);
  if (type === DamageType.BeaBack) countCounterAttack(attacker);
}

/**
 * Call once per attack. With `every` at 3 a rule adds damage on attacks 3, 6 and 9. The one-time
 * extras are removed from their list as they are taken, the last one first.
 */
function extraHurtsOf(attacker: Entity): ExtraHurt[] {
  const { collectionSkillManager: rules, attackId } = attacker;
  rules.countUse(attackId);
  return [
    ...rules.roleAttackTimesAddHurt.filter((rule) => ++rule.counter % rule.every === 0),
    ...rules.roleAttackOddsAddHurt.filter(({ chance }) =>
      attacker.rollChance(chance, BattleRecordMarkType.effect_1, attackId),
    ),
    ...rules.roleAttackOneAddHurt.splice(0).reverse(),
  ];
}

function countCounterAttack(attacker: Entity) {
  const rules = attacker.collectionSkillManager;
  for (const rule of rules.hurtBackNumCallSkillList) {
    // The counter is compared before it rises: with `every` at 3 it reads 0, 1, 2 and then 3, so
    // the fourth counter-attack casts. During the cooldown it keeps rising, so the first
    // counter-attack afterwards casts.
    if (rule.counter++ < rule.every || !rules.isDue(rule.key, rule.coolDown)) continue;
    rule.counter = 0;
    rules.updateTriggerSkillTime(rule.key);
    attacker.cast(rule.skillId, 0);
  }
}

/** Skills that react to critical hits are cast immediately. */
export function damageOf(
  attacker: Entity,
  type: DamageType,
  target: Entity | undefined,
  skill: SkillRow,
  castLevel: number,
  context: DamageContext,
): Damage {
  const { fightType } = attacker.battleUtil;
  const isOfCareer = type === DamageType.Use && skill.skillId < BattleConfigure.CareerSkillIdUpperLimit;
  const level = isOfCareer ? attacker.level : castLevel;
  const options = type === DamageType.Sparging ? context : undefined;
  const [isCrit, own] = attacker.attributeManager[PIPELINES[type]](
    fightType,
    attacker,
    target,
    skill,
    level,
    options,
  );
  let damage = own;
  // Added before the coefficient applies, so the extras are scaled with the rest.
  for (const extra of context.addHurtList ?? [])
    damage = sum(damage, extraDamage(attacker, extra, fightType, target, skill, level));
  if (context.subCoefficient) damage = share(damage, context.subCoefficient);
  // Comes after the calculation, so buffs gained from this critical hit don't raise its own
  // damage.
  if (isCrit) reactToCriticalHit(attacker, target, skill);
  return [isCrit, damage];
}

/** From a passive rule. Never critical. */
export function extraDamage(
  attacker: Entity,
  { formula, initialDamage }: ExtraHurt,
  fightType: FightType,
  target?: Entity,
  skill?: SkillRow,
  level = 0,
) {
  const pipeline = formula === DamageFormula.Ordinary ? "ordinaryDamageValue" : "fixedSkillDamageValue";
  const options = { initialDamage, addAllPetAtt: true };
  // The final false rules out a critical hit, so an extra can't set off the critical reactions
  // again.
  return attacker.attributeManager[pipeline](fightType, attacker, target, skill, level, options, false)[1];
}

function reactToCriticalHit(attacker: Entity, target: Entity | undefined, { skillType }: SkillRow) {
  for (const { buffId, skillTypes } of attacker.collectionSkillManager.critAddBuffList)
    if (skillTypes.includes(skillType))
      BuffUtil.playOneBuff(attacker, undefined, attacker, buffId, 1, BuffTriggerType.CollectionSkill);
  // The attacker's buffs need no target; the reactions below are cast by the target itself.
  if (!target) return;
  for (const reaction of hitReactionsOf(target, ON_CRITICAL_HIT, attacker))
    target.skillUtil.playSkillEx(DamageType.Use, target, reaction, 1);
}
