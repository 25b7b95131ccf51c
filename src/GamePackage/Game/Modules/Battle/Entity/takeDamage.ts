/*
 * Decides what a hit does to a fighter. `takeHit` has `hurtEffect` work out the damage, then tries
 * the outcomes in a fixed order: invincible, dodged, crushed and finally wounded, where the shield
 * takes its part first. Each outcome ends the function, so a later one is drawn only if the
 * earlier ones didn't happen. The result is true if the hit landed, which includes a crushed
 * target.
 */
import type { Point } from "#engine";
import { BigNumUtil, FightAttrType } from "#game";
import { BattleConfigure } from "../Const/BattleConfigure";
import { BattleRecordMarkType, CharacterState, DamageType, FlyTextKind } from "../Const/enums";
import { BattleConfigUtil } from "../Skill/BattleConfigUtil";
import type { ExtraHurt } from "../Skill/Collection/CollectionSkillManager";
import { HUNDRED_PERCENT, SkillTrigger, SkillType } from "../Skill/skillEnums";
import { type SkillRow, skillRow } from "../Skill/skillRows";
import { battleLog } from "../Tools/battleLog";
import { capped, difference, exceeds, raised } from "../Tools/bigNumberArithmetic";
import type { Entity } from "./Entity";

/** Carried from the cast of the skill to its target. */
export interface DamageContext {
  attacker?: Entity;
  /** Who caused the hit, as reported to the game mode. */
  entityId?: number;
  /**
   * Only selects the floating text here; `amount` isn't raised because of it.
   */
  isCrit?: boolean;
  addHurtList?: readonly ExtraHurt[];
  /** Share of the damage that the target takes, in ten-thousandths. */
  subCoefficient?: number;
  /** Only for splash damage, see `DamageOptions`. */
  damage?: string | number;
  initialDamage?: number;
}

export interface Hit {
  amount: string;
  type: DamageType;
  /** Relative to the target's feet. */
  at?: Point;
  skill?: SkillRow;
  context: DamageContext;
}

const LOGGED_AS: { [Type in DamageType]?: string } = {
  [DamageType.Pelt]: "连击",
  [DamageType.BeaBack]: "反击",
};

export function takeHit(target: Entity, hit: Hit) {
  if (!target.hpObj || !target.isAlive || hit.amount === "0") return false;
  const { type, at, skill, context } = hit;
  const amount = hurtEffect(target, hit);
  if (target.isInvincible) {
    target.onCallStateMachineCall(CharacterState.Harmed, {
      amount,
      kind: FlyTextKind.Invincible,
      isNotice: true,
    });
    return false;
  }
  if (dodges(target, hit)) {
    target.showNotice(FlyTextKind.Dodged);
    return false;
  }
  if (isCrushed(target, hit)) {
    target.onCrush();
    return true;
  }
  const left = target.attributeManager.subShield(amount);
  const reactions = target.collectionSkillManager.hurtUseSkill.get(DamageType.Deadly);
  // Damage equal to the remaining hit points is deadly too. Skills are drawn only for a deadly
  // hit.
  const isLastStand = !!reactions?.length && !exceeds(target.getHp(), left);
  const [rescue] = isLastStand ? hitReactionsOf(target, DamageType.Deadly, target) : [];
  target.loseHp(isLastStand ? difference(target.getHp(), 1) : left);
  if (skill && BattleConfigure.BattleLog) {
    const cause = `被${LOGGED_AS[type] ?? "技能"}:${skill.skillId}击伤，血量变化：`;
    battleLog(target, cause, "减少：", amount, "，当前", target.getHp(), "总血量", target.getMaxHp());
  }
  // Reports the damage from before the shield, so it can be more than the hit points lost.
  target.onHarmed(
    amount,
    context.isCrit ? FlyTextKind.Critical : FlyTextKind.Plain,
    at,
    skill,
    context.entityId,
    context.attacker,
  );
  // Comes last, when the hit points are already reduced and the hit is reported.
  if (rescue) target.skillUtil.playSkillEx(DamageType.Use, target, rescue, 1);
  return true;
}

/** Skills whose random draws succeed. `key` is the kind of damage, or `ON_CRITICAL_HIT`. */
export function* hitReactionsOf(fighter: Entity, key: number, roller: Entity) {
  const reactions = fighter.collectionSkillManager.drawReactions(key, ({ chance, skillId }) =>
    roller.rollChance(chance, BattleRecordMarkType.Skill, skillId),
  );
  for (const skillId of reactions) {
    // An id without a row is skipped.
    const skill = skillRow(skillId);
    if (skill) yield skill;
  }
}

/** Damage after the effects of the target's state and of both fighters' passive rules. */
function hurtEffect(target: Entity, { amount, type, skill, context: { attacker } }: Hit) {
  // This type also bypasses the parry and the limit.
  if (type === DamageType.Sparging) return amount;
  const health = HUNDRED_PERCENT * (target.hpObj?.nowRate ?? 1);
  const bonuses = [Math.floor(target.attr(FightAttrType.injureDamageAdd))];
  const [weakBelow, againstWeak] = BattleConfigUtil.triggerNumbers(skill, SkillTrigger.LowHpBonus);
  if (health <= weakBelow) bonuses.push(againstWeak);
  if (attacker?.isValid) {
    const { triggerDataByHurt: finisher, increaseDamageList } = attacker.collectionSkillManager;
    const isActiveSkill = type === DamageType.Use && skill?.activeSkill === 1;
    if (isActiveSkill && finisher && health <= finisher.threshold) bonuses.push(finisher.bonus);
    for (const { threshold, bonus } of increaseDamageList) if (health >= threshold) bonuses.push(bonus);
  }
  // Each bonus applies to the result of the one before. The parry is chosen by the raised damage,
  // and the limit comes last, so that bonuses can't exceed it.
  const damage = bonuses.reduce(raised, amount);
  return capped(raised(damage, -parry(target, damage)), target.collectionSkillManager.hurtLimit);
}

/** `getCurHp` isn't what the target has left, but what counts as 100 %. */
function parry(target: Entity, damage: string) {
  const { hurtParry } = target.collectionSkillManager;
  if (hurtParry.size === 0) return 0;
  const share = 100 * BigNumUtil.getPercent(damage, target.getCurHp());
  // The highest threshold reached counts. With thresholds of 10 and 30, a share of 25 uses the
  // value for 10, and a share of 5 gives 0.
  const reached = Math.max(0, ...[...hurtParry.keys()].filter((threshold) => threshold <= share));
  return reached && (hurtParry.get(reached) ?? 0);
}

function dodges(target: Entity, { skill, context: { attacker } }: Hit) {
  if (skill?.skillType !== SkillType.NormalAttack) return false;
  // Without an attacker nothing lowers the chance. The limit applies after the subtraction, so
  // `hit` has an effect only once the difference is below the limit.
  const chance = target.attr(FightAttrType.dodge) - (attacker?.attr(FightAttrType.hit) ?? 0);
  return target.rollChance(
    Math.min(BattleConfigure.ProbabilityLimit, chance),
    BattleRecordMarkType.Dodge,
    skill.skillId,
  );
}

function isCrushed(target: Entity, { skill }: Hit) {
  if (!target.isCrush || !skill) return false;
  // A skill without numbers for this trigger has a chance of 0.
  const [chance = 0] = BattleConfigUtil.triggerNumbers(skill, SkillTrigger.Seckill);
  return target.rollChance(chance, BattleRecordMarkType.Seckill, skill.skillId);
}
