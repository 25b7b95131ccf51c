/*
 * Turns the buff ids of a skill into buffs on single fighters or whole camps. Each id passes
 * through the same steps: find its row, roll its chance, choose the receivers, then build a
 * separate `extra` for each receiver and hand it over. The loss per second is calculated at that
 * moment from the caster's attributes, and travels with the buff in `extra`.
 */
import { SpineObj } from "#core";
import { SpineDepth } from "#game";
import { BattleCampType, BattleRecordMarkType, EntityType, FightType } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import type { BuffExtra } from "../Manager/Buff";
import { BattleObjPoolUtil } from "../Tools/BattleObjPoolUtil";
import { battleLog } from "../Tools/battleLog";
import { BuffSide, type BuffTriggerType, BuffType, CAMP_BUFF, DamageFormula } from "./skillEnums";
import { type BuffRow, buffRow, effectRows, parseList, parseNumbers, type SkillRow } from "./skillRows";

const PIPELINES = {
  [DamageFormula.Ordinary]: "ordinaryDamageValue",
  [DamageFormula.FixedSkill]: "fixedSkillDamageValue",
} as const;

/**
 * Chooses who gets a buff, and calculates the values that depend on its caster. For what a buff does, see `buffKinds`.
 */
export class BuffUtil {
  /** `buffs` is a JSON list of ids. */
  static playBuff(
    caster: Entity,
    skill: SkillRow | undefined,
    target: Entity | undefined,
    buffs: string | undefined,
    level: number,
    origin: BuffTriggerType,
  ) {
    for (const id of parseNumbers(buffs)) BuffUtil.playOneBuff(caster, skill, target, id, level, origin);
  }

  /** `longerBy`: in ten-thousandths of the duration. */
  static playOneBuff(
    caster: Entity,
    skill: SkillRow | undefined,
    target: Entity | undefined,
    id: number,
    level: number,
    origin: BuffTriggerType,
    longerBy = 0,
  ) {
    const row = buffRow(id);
    if (!row) console.error(`not buffConfig：${id}`);
    // One roll decides for all receivers of this buff together.
    if (!row || !caster.rollChance(row.probability, BattleRecordMarkType.Buff, id)) return false;
    for (const receiver of receiversOf(row, caster, target))
      BuffUtil.addBuffToBind(receiver, caster, skill, row, level, origin, longerBy);
    // True means that the roll succeeded, even if there was no living receiver.
    return true;
  }

  static addBuffToBind(
    receiver: Entity | BattleCampType,
    caster: Entity,
    skill: SkillRow | undefined,
    row: BuffRow,
    level: number,
    origin: BuffTriggerType,
    longerBy = 0,
  ) {
    const extra: BuffExtra = {
      lossHp: lossOf(row, caster, skill),
      buffTimeAddPercent: longerBy,
      skillTarget: caster.master,
    };
    const what = `buff类型：${row.buffType}，buff效果：${row.buffEffect1}`;
    BuffUtil.executeAdjust(caster, row, skill, extra);
    // Camps are numeric enum values, so a number here stands for a whole camp. Such a buff is
    // lengthened by the caster's rules alone.
    if (typeof receiver === "number") {
      battleLog(caster, `为阵营:${receiver}，附加buff:${row.buffId}`, what);
      return caster.battleUtil.addBuff(receiver, caster, skill, row.buffId, row, level, origin, extra);
    }
    // The caster's rules are already in `extra`, so a buff on oneself must not add them twice.
    // With 1000 from the caster and 500 from another receiver the sum is 1500, which is 15%
    // longer.
    if (receiver !== caster) BuffUtil.executeAdjust(receiver, row, skill, extra);
    battleLog(receiver, "被附加buff:", row.buffId, what);
    receiver.addBuff(caster, skill, row.buffId, row, level, origin, extra);
  }

  /** Passive rules can lengthen the buffs of active skills. */
  static executeAdjust(fighter: Entity, row: BuffRow, skill: SkillRow | undefined, extra: BuffExtra) {
    if (skill?.activeSkill !== 1) return extra;
    const { buffTimeAddPercent, buffTimeTagAdjustPercent: byLabel } = fighter.collectionSkillManager;
    const [label] = parseList(row.buffLabel);
    // Invincibility ignores the general bonus, but a rule for its label still lengthens it.
    const forAll = row.buffType === BuffType.Invincible ? 0 : buffTimeAddPercent;
    const forLabel = byLabel?.labels.includes(String(label)) ? byLabel.percent : 0;
    extra.buffTimeAddPercent = (extra.buffTimeAddPercent ?? 0) + forAll + forLabel;
    return extra;
  }

  /** Visible while the fighter has the buff. */
  static addBuffEffect(fighter: Entity, effectId: number) {
    if (fighter.isDummy || SpineObj.isCutEffect(effectId)) return undefined;
    return effectRows(effectId).map(({ castEffect, castEffectName, castEffectPoint, castEffectLayer }) => {
      const effect = BattleObjPoolUtil.takeSpine(`Spine/${castEffect}`);
      effect.setAnimation(0, castEffectName, true);
      fighter.figure.pin(effect, castEffectPoint);
      // A negative layer is used as it is. Others are multiplied, with 0 counting as 1.
      effect.order = castEffectLayer < 0 ? castEffectLayer : (castEffectLayer || 1) * SpineDepth.Effect;
      return fighter.skinParent.addChild(effect);
    });
  }
}

function receiversOf(row: BuffRow, caster: Entity, target: Entity | undefined): (Entity | BattleCampType)[] {
  const { battleUtil, campType } = caster;
  const isForCamp = row.buffTargetType === CAMP_BUFF;
  if (row.buffTarget === BuffSide.Target) {
    // The opposing camp gets the buff whether or not there is a target.
    if (isForCamp) return [campType === BattleCampType.Left ? BattleCampType.Right : BattleCampType.Left];
    return target?.isAlive && !target.isDummy ? [target] : [];
  }
  if (row.buffTarget !== BuffSide.Caster) return [];
  if (row.skillTargetNum === 1 && isForCamp) return [campType];
  // A monster gives buffs of this side to itself alone, whatever `skillTargetNum` says.
  if (row.skillTargetNum === 1 || caster.entityType === EntityType.Monster)
    return caster.isAlive ? [caster] : [];
  const queues =
    campType === BattleCampType.Left
      ? [battleUtil.heroQueue, battleUtil.heroLeftCampQueue]
      : [battleUtil.heroRightCampQueue];
  // The limit applies to each queue, and before the dead are removed. With a limit of 3, the left
  // camp can yield up to six heroes, and a dead one among the first three is not replaced.
  return queues
    .flatMap((queue) => queue.getAllObj().slice(0, row.skillTargetNum))
    .filter((hero) => hero.isAlive);
}

/** Damage per second. */
function lossOf({ buffType, buffEffect1 }: BuffRow, caster: Entity, skill: SkillRow | undefined) {
  if (buffType !== BuffType.Deduct_Hp_Sec && buffType !== BuffType.Deduct_Attack_Sec) return undefined;
  const [initialDamage, named] = parseNumbers(buffEffect1);
  // `Deduct_Hp_Sec` has a fixed formula, while `Deduct_Attack_Sec` names its own in the second
  // number of `buffEffect1`. A formula that isn't in `PIPELINES` gives no loss.
  const formula: DamageFormula = buffType === BuffType.Deduct_Hp_Sec ? DamageFormula.FixedSkill : named;
  const pipeline = PIPELINES[formula];
  const options = { initialDamage, addAllPetAtt: true };
  return (
    pipeline &&
    caster.attributeManager[pipeline](FightType.None, caster, undefined, skill, 0, options, false)[1]
  );
}
