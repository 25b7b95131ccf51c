/*
 * Works out what a hit brings about besides its damage. onHit first handles what benefits the
 * attacking side and what a normal attack may inflict, and then, if the victim is still alive, the
 * skills added to the hit and the victim's own reactions. Most of these steps draw a chance, with
 * attributes and passive rules of the caster or the victim supplying the numbers. The order
 * matters, since an earlier step can kill the victim or end the sequence. Pauses and hit counters
 * are stored on the fighters and their rules, so they last from hit to hit.
 */
import { FightAttrType as Attr, clamp } from "#game";
import { BattleConfigure } from "../Const/BattleConfigure";
import { BattleRecordMarkType, DamageType, EntityType, FightType } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import { Player } from "../Entity/Player";
import { hitReactionsOf } from "../Entity/takeDamage";
import { decimal } from "../Tools/bigNumberArithmetic";
import { FormulaUtil } from "../Tools/FormulaUtil";
import { BattleConfigUtil } from "./BattleConfigUtil";
import { BuffUtil } from "./BuffUtil";
import type { SkillEntity } from "./SkillEntity";
import {
  BuffTriggerType,
  HUNDRED_PERCENT,
  KNOCK_UP_BUFF,
  SkillTrigger,
  SkillType,
  STUN_BUFF,
} from "./skillEnums";
import { type SkillRow, skillRow } from "./skillRows";

const { HitType, ProbabilityLimit } = BattleConfigure;

/** Stored in battle records in place of a skill id. */
const NO_SKILL = -1;
/** Milliseconds. */
const COUNTER_PAUSE = { min: 10, max: 1000 };

export function onHit(skillEntity: SkillEntity, victim: Entity | undefined, damage: string) {
  const { skillTarget: caster, skillConfig, damageType } = skillEntity;
  // The steps up to the check for a living victim also run without one, so they have to cope with
  // undefined.
  if (caster.entityType === EntityType.Pet) OnPetHitEffect(caster, victim, skillConfig);
  if (caster instanceof Player && skillConfig.skillType === SkillType.NormalAttack) castSkillOfRank(caster);
  if (damageType === DamageType.Ordinary) {
    healOnHit(caster);
    stun(skillEntity, victim);
    knockUp(caster, victim);
  }
  // This check can't move further up: the extra damage of a stun may just have killed the victim.
  if (!victim?.isAlive) return;
  castSkillsAddedToHit(skillEntity, victim, damage);
  for (const reaction of hitReactionsOf(victim, damageType, victim)) castWithDamage(victim, reaction, damage);
  // A crushed victim neither retaliates nor counters, which is why this comes before both.
  if (caster.attributeManager.executeBuffType16(victim)) return victim.onCrush();
  retaliate(victim, caster);
  counterAttack(victim, caster);
}

function OnPetHitEffect(pet: Entity, victim: Entity | undefined, skill: SkillRow) {
  const { followTargetObj: owner, battleUtil } = pet;
  if (!owner?.isValid) return;
  const rules = owner.collectionSkillManager;
  for (const tag of pet.petConfig?.tag ?? []) {
    const cast = rules.oddsTriggerSkillByPetAttackHit.get(tag);
    // The pet draws the chance, while the owner casts at the owner's own level of that skill.
    if (cast && pet.rollChance(cast.chance, BattleRecordMarkType.Skill, cast.skillId))
      owner.cast(cast.skillId, battleUtil.getSkillLv(owner, cast.skillId));
    const buff = rules.oddsTriggerBuffByPetAttackHit.get(tag);
    if (buff && pet.rollChance(buff.chance, BattleRecordMarkType.Buff, buff.buffId) && victim?.isValid)
      BuffUtil.playOneBuff(pet, skill, victim, buff.buffId, 1, BuffTriggerType.Skill);
    const healing = rules.hitCountsToPetData.get(tag);
    // The counter goes up with each hit for this tag. With hits at 5, the fifth one heals the
    // owner and starts the count again.
    if (!healing || ++healing.counter < healing.hits) continue;
    healing.counter = 0;
    owner.addHpByRatio(healing.heal);
  }
  // This stands outside the loop, so a hit shortens the cooldowns once, however many tags the pet
  // has.
  if (rules.petAttackReduceSkillCD > 0)
    battleUtil.eventUtil.emit("Battle_Reduce_SkillCD", [pet.party, rules.petAttackReduceSkillCD]);
}

function castSkillOfRank(hero: Player) {
  const { battleUtil, collectionSkillManager: rules } = hero;
  const odds = rules.roleAttackOddsUseSkill.get(hero.roleQuality);
  const pause = rules.roleAttackOddsPause;
  // A lastTime of 0 means that nothing has been cast yet, so the first cast never has to wait.
  if (!odds || (pause.lastTime > 0 && battleUtil.getRunTime() < pause.lastTime + pause.seconds)) return;
  const owned = battleUtil.getOwnSkillByQuality(hero, odds.rank);
  if (owned.length === 0) return;
  const key = { target: hero, type: BattleRecordMarkType.effect_7, skillId: NO_SKILL };
  // The upper bound is an index, hence the length minus one. The first skill stands in if the draw
  // points at no entry.
  const [skillId, level] = owned[FormulaUtil.getRandomNum(owned.length - 1, key)] ?? owned[0];
  const skill = skillRow(skillId);
  // The skill is drawn before the chance because its id is part of the key for this second draw.
  if (
    !FormulaUtil.isLottery(odds.chance, HUNDRED_PERCENT, {
      ...key,
      type: BattleRecordMarkType.effect_4,
      skillId,
    })
  )
    return;
  // The pause starts only after a successful draw, so failed ones may be repeated with the next
  // hit.
  pause.lastTime = battleUtil.getRunTime();
  if (skill) hero.skillUtil.playSkillEx(DamageType.Use, hero, skill, level);
}

function healOnHit(caster: Entity) {
  if (caster.rollChance(caster.attr(Attr.cureProb), BattleRecordMarkType.effect_65, NO_SKILL))
    caster.addHpByRatio(caster.attr(Attr.cureWeight));
}

function stun(
  { skillTarget: caster, damageList, hitPoint, skillConfig, extraArgs }: SkillEntity,
  victim?: Entity,
) {
  const power = caster.attr(Attr.stun);
  // Without any power the chance stays 0. Otherwise the resistance is subtracted before the limit
  // applies, so 9000 against 1000 still gives the full 8000.
  const chance = power && Math.min(power - (victim?.attr(Attr.ignoreStun) ?? 0), ProbabilityLimit);
  if (!caster.rollChance(chance, BattleRecordMarkType.Dizzy, NO_SKILL)) return;
  const longerBy = caster.attr(Attr.stunDizzinessAdd);
  if (victim?.isValid)
    BuffUtil.playOneBuff(caster, undefined, victim, STUN_BUFF, 1, BuffTriggerType.Skill, longerBy);
  // The bonus is based on the first entry of the damage list and rounded down, and without a list
  // there is none.
  const bonusDamage = damageList
    ? Math.floor(caster.attributeManager.executeBuffType14(caster, damageList[0][1]))
    : 0;
  if (bonusDamage > 0 && victim?.isAlive)
    victim.subHp(decimal(bonusDamage), DamageType.Ordinary, hitPoint, skillConfig, extraArgs);
  // These buffs go to the caster, as a reward for the stun, and don't depend on the victim being
  // valid.
  for (const { buffId, row } of caster.collectionSkillManager.stunAddBuffList)
    BuffUtil.playOneBuff(caster, row, caster, buffId, 1, BuffTriggerType.CollectionSkill);
}

/** It is intended that the resistance counts twice. */
function knockUp(caster: Entity, victim: Entity | undefined) {
  const [power, resistance] = [caster.attr(Attr.strikeToFly), victim?.attr(Attr.ignoreStrikeToFly) ?? 0];
  // For 5000 against a resistance of 1000, the limited difference is 4000, and the second
  // subtraction leaves 3000.
  const chance = power && Math.min(power - resistance, ProbabilityLimit) - resistance;
  if (caster.rollChance(chance, BattleRecordMarkType.Dizzy, NO_SKILL) && victim?.isValid)
    BuffUtil.playOneBuff(caster, undefined, victim, KNOCK_UP_BUFF, 1, BuffTriggerType.Skill);
}

function castSkillsAddedToHit(
  { skillTarget: caster, skillConfig, damageType }: SkillEntity,
  victim: Entity,
  damage: string,
) {
  for (const skillId of caster.collectionSkillManager.hitTagUseSkill.get(damageType) ?? []) {
    const skill = skillRow(skillId);
    // A splash skill brings its own damage, computed from the attack. For other skills splashBase
    // gives undefined, and the damage of the hit is used.
    if (skill) castWithDamage(caster, skill, splashBase(caster, victim, skillConfig, skill) ?? damage);
  }
}

function splashBase(caster: Entity, victim: Entity, hitWith: SkillRow, splash: SkillRow) {
  const trigger = BattleConfigUtil.isHasTriggerTypeInSkill(splash, SkillTrigger.SplashOfAttack);
  if (!trigger || splash.hitType !== HitType.Sparging) return undefined;
  // The numbers of the trigger choose which attributes count, and a first parameter of 1 sets
  // filterToMe.
  const filter = { filterAttrType: trigger.triggerPara2.map(Number), filterToMe: trigger.triggerPara === 1 };
  return caster.attributeManager.ordinaryDamageValue(
    FightType.None,
    caster,
    victim,
    hitWith,
    0,
    filter,
    false,
  )[1];
}

function castWithDamage(caster: Entity, skill: SkillRow, damage: string) {
  // Only a Sparging skill takes over the damage it is given. Other skills are cast normally,
  // without it.
  if (skill.hitType === HitType.Sparging)
    caster.skillUtil.playSkillEx(DamageType.Sparging, caster, skill, 1, { damage });
  else caster.skillUtil.playSkillEx(DamageType.Use, caster, skill, 1);
}

/** A pet or a summoned creature can't be hit, so its owner is the target. */
function retaliate(victim: Entity, attacker: Entity) {
  // A rule with skill id 0 means the victim's own normal attack, which is cast as Ordinary at
  // level 0. The target is set first, so that the answer goes to the attacker's side.
  for (const { coefficient, skillId, level } of victim.collectionSkillManager.beHitUseSkill.values()) {
    victim.setTarget(attacker.master);
    const skill = skillRow(skillId || victim.attackId);
    const type = skillId ? DamageType.Use : DamageType.Ordinary;
    if (skill)
      victim.skillUtil.playSkill(type, victim, skill, skillId ? level : 0, { subCoefficient: coefficient });
  }
}

function counterAttack(victim: Entity, attacker: Entity) {
  const baseChance = victim.attr(Attr.beaBackProb);
  if (!baseChance) return;
  const now = victim.battleUtil.getRunTimeMs();
  const chance = baseChance - attacker.attr(Attr.ignoreBeaBack);
  // During the pause the condition ends before the draw, so such a hit uses up no random number.
  // Equality counts as still paused, which stops a second counter in the same moment.
  if (now <= victim.beaBackTimeMs || !attacker.rollChance(chance, BattleRecordMarkType.HurtBack, NO_SKILL))
    return;
  const pause =
    (victim.attr(Attr.beaBackInterval) * HUNDRED_PERCENT) / (victim.attr(Attr.beaBackCd) + HUNDRED_PERCENT);
  // The lower bound keeps a pause even when the interval is 0. With an interval of 800 and a bonus
  // of 10,000 the next counter is possible after 400 milliseconds.
  victim.beaBackTimeMs = now + clamp(pause, COUNTER_PAUSE.min, COUNTER_PAUSE.max);
  victim.setTarget(attacker.master);
  victim.onUseSkill(DamageType.BeaBack);
}
