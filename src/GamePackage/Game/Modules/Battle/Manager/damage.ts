/*
 * Works out the damage of a hit and whether it is critical, with one pipeline for each sort of
 * attack. Apart from splash damage they share a path: `attackOf` sets the attack against the
 * defence, a factor multiplies it, and `calculateDamage` applies the attribute steps in order. The
 * result is returned for the caller to deal. Calculating still has effects of its own: combos and
 * counters show a notice, a counter also heals, and normal attacks may draw chances for buffs.
 */
import { FightAttrType as Attr, type BigNumLike, BigNumUtil, clamp } from "#game";
import { BattleConfigure } from "../Const/BattleConfigure";
import { BattleRecordMarkType, FightType, FlyTextKind } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import { BattleConfigUtil } from "../Skill/BattleConfigUtil";
import { BuffType, HUNDRED_PERCENT, SkillTrigger } from "../Skill/skillEnums";
import type { SkillRow } from "../Skill/skillRows";
import { damageLog } from "../Tools/battleLog";
import { raised, share, sum } from "../Tools/bigNumberArithmetic";
import { MAX_SHARE_OF_OWN_HP } from "./buffKinds";
import { DamageCalculation, type DamageInput, makeDamageLogic, type StepName } from "./damageSteps";

/** `damage` is a big number. */
export type Damage = [isCrit: boolean, damage: string];

/** Of every calculation except that of splash damage. */
const LAST_STEPS = [Attr.bossDamage, Attr.bossReduceHit, Attr.normalDamageAdd, Attr.pvpReduce] as const;
/** A pet's damage doesn't grow beyond this level. */
const MAX_PET_LEVEL = 100;

export const pipelines = {
  ordinary(input: DamageInput): Damage {
    const { attacker, target } = input;
    // The steps run in this order, before the shared `LAST_STEPS`.
    const steps = [Attr.attackCoefficient, Attr.attackAddHurt, Attr.critDamage, Attr.hurtAdd] as const;
    const { isCrit, damage } = calculateDamage(
      input,
      attackOf(input),
      coefficientOf(input, "普攻"),
      4,
      steps,
      "普攻",
    );
    // Both shares are added after all steps, so neither critical hits nor other bonuses raise
    // them.
    const all = sum(sum(damage, shareOfFullHp(attacker, target)), shareOfHpLeft(attacker, target));
    if (!input.options.filterAttrType) damageLog(attacker, "普攻最终伤害:", all);
    return [isCrit, all];
  },

  cast(input: DamageInput): Damage {
    const steps = [Attr.skillCoefficient, Attr.skillAddHurt, Attr.skillCritHurt, Attr.hurtAdd] as const;
    const { isCrit, damage } = calculateDamage(
      input,
      attackOf(input),
      coefficientOf(input, "技能"),
      4,
      steps,
      "技能",
    );
    return [isCrit, damage];
  },

  /** For automatic skills. Damage over time and passive rules' extra damage use this formula or the ordinary one. */
  fixed(input: DamageInput): Damage {
    const { attacker, skill, options } = input;
    // Either the skill or the caller can ask for the attack of all the side's pets to be added.
    const withPets = skill?.isPetAtt || options.addAllPetAtt;
    const pets = withPets ? Number(attacker.battleUtil.getAllPetAttack(attacker.campType)) : 0;
    // A pet's own attack is already included.
    const extraAttack = pets && attacker.petConfig ? pets - Number(attacker.getAttr(Attr.finalAttack)) : pets;
    const steps = [Attr.skillCoefficient, Attr.inbornSkillDamageAdd, Attr.critDamage, Attr.hurtAdd] as const;
    const { isCrit, damage } = calculateDamage(
      input,
      attackOf(input, extraAttack),
      coefficientOf(input),
      4,
      steps,
    );
    return [isCrit, damage];
  },

  combo(input: DamageInput): Damage {
    const { attacker, skill } = input;
    // The factor comes from an attribute of the attacker. The skill's own coefficient plays no
    // part.
    const [attack, factor] = [attackOf(input), attacker.getAttr(Attr.PeltCoefficient)];
    // Checked here because the arguments, including the share, would be calculated even if nothing
    // is logged.
    if (BattleConfigure.BattleDamageLog)
      damageLog(
        attacker,
        skill?.skillId,
        "attack:",
        attack,
        "damageRatio:",
        factor,
        " 连击基础伤害:",
        share(attack, factor),
      );
    const { isCrit, damage } = calculateDamage(
      input,
      attack,
      factor,
      4,
      [Attr.critDamage, Attr.hurtAdd, Attr.PeltReduceHit],
      "连击",
    );
    // Shown at every calculation, so this pipeline shouldn't be run just to preview a number.
    attacker.showNotice(FlyTextKind.Combo);
    return [isCrit, damage];
  },

  counter(input: DamageInput): Damage {
    const { attacker } = input;
    const steps = [Attr.critDamage, Attr.hurtAdd, Attr.beaBackReduceHit] as const;
    const { isCrit, damage } = calculateDamage(
      input,
      attackOf(input),
      attacker.getAttr(Attr.beaBackCoefficient),
      4,
      steps,
      "反击",
    );
    attacker.showNotice(FlyTextKind.Counter);
    damageLog(attacker, "反击伤害:", damage);
    // Heals the attacker for part of its lost hit points, once per calculation and whatever the
    // damage is.
    attacker.attributeManager.executeBuffType12();
    return [isCrit, damage];
  },

  pet(input: DamageInput): Damage {
    const { petConfig, level } = input.attacker;
    // Level 1 adds nothing. Level 120 counts as 100, so 99 steps: an `attPara` of 5000 and a
    // `levelPara` of 100 give 14900.
    const steps = clamp(level, 1, MAX_PET_LEVEL) - 1;
    const factor =
      coefficientOf(input) * (petConfig ? petConfig.attPara + steps * petConfig.levelPara : HUNDRED_PERCENT);
    const ownSteps = [Attr.petAttCoefficient, Attr.hurtAdd, Attr.petDamageAdd] as const;
    // The factor is a product of two numbers in ten-thousandths, hence 8 digits instead of 4.
    // There is no step for critical damage, so the hit is never reported as critical.
    return [false, calculateDamage(input, attackOf(input), factor, 8, ownSteps, "同伴普攻").damage];
  },

  splash({ attacker, skill, options }: DamageInput): Damage {
    // A share of damage that was already calculated for another hit, so attack, defence and
    // attribute steps aren't applied again. An `initialDamage` of 0 in the options falls back to
    // the skill's.
    const damage = share(options.damage, options.initialDamage || skill?.initialDamage);
    damageLog(attacker, " 溅射:", damage);
    return [false, damage];
  },
};

/** In ten-thousandths of the attack. */
export function petTagBonus({ battleUtil, campType }: Entity, skill: SkillRow | undefined) {
  // With 500 per pet and a maximum of 1200, three matching pets give 1200 instead of 1500. A skill
  // without this trigger gives 0.
  const [perPet, max, ...tags] = BattleConfigUtil.triggerNumbers(skill, SkillTrigger.PetTagBonus);
  return perPet ? Math.min(battleUtil.getAllPetTag(campType, tags) * perPet, max) : 0;
}

/** Extra damage of a normal attack from a buff. */
export function shareOfFullHp(attacker: Entity, target: Entity | undefined) {
  // Without a target no chance is drawn.
  const ratio = target && luckyShare(attacker, BuffType.Recover_Hp_Probability);
  if (!ratio) return 0;
  const max = MAX_SHARE_OF_OWN_HP * Number(attacker.getCurHp());
  // At a ratio of 500, a target with 1,000,000 hit points would lose 50,000, but an attacker with
  // 100,000 of its own is held to 20,000.
  return Math.floor(Math.min((Number(target.getCurHp()) * ratio) / HUNDRED_PERCENT, max));
}

/**
 * Unlike `shareOfFullHp`, this has no upper limit.
 */
export function shareOfHpLeft(attacker: Entity, target: Entity | undefined) {
  const ratio = target && luckyShare(attacker, BuffType.Attack_Deduct_Hp);
  return ratio ? Math.floor((Number(target.getBossHp()) * ratio) / HUNDRED_PERCENT) : 0;
}

/** In ten-thousandths. */
function luckyShare(attacker: Entity, kind: BuffType) {
  const isLucky = (chance: number, skillId: number) =>
    attacker.battleUtil.proxyIsLottery(chance, HUNDRED_PERCENT, {
      target: attacker,
      type: BattleRecordMarkType.Buff,
      skillId,
    });
  const buffs = attacker.attributeManager.buffBag.ofKind(kind);
  // Buffs are tried in order of id until one succeeds, so at most one counts per hit, and those
  // after it aren't drawn.
  return buffs.find(({ id, numbers: [chance] }) => isLucky(chance, id))?.numbers[1];
}

function attackOf({ fightType, attacker, target, skill }: DamageInput, extraAttack = 0) {
  let own = raised(attacker.getAttr(Attr.finalAttack), attacker.getTemporaryAttr(Attr.finalAttackAdd, skill));
  if (fightType === FightType.Pvp) own = raised(own, attacker.attr(Attr.pvpDefBuff));
  // Added after the percentages, so bonuses on the fighter's own attack don't raise the pets'
  // share.
  const attack = Number(own) + extraAttack;
  if (!target?.attr(Attr.finalDefense)) return attack;
  const change = target.getTemporaryAttr(Attr.finalDefenseAdd, skill);
  // A change of -100% or more cancels the defence. Otherwise at least 1 is left, however high the
  // defence is: an attack of 1000 against a defence of 300 halved by -5000 leaves 850.
  return change <= -HUNDRED_PERCENT
    ? attack
    : Math.max(1, attack - Number(raised(target.getAttr(Attr.finalDefense), change)));
}

/** In ten-thousandths of the attack. */
function coefficientOf({ attacker, skill, level, options }: DamageInput, logged?: string) {
  const base = options.initialDamage || (skill?.initialDamage ?? 0);
  // A base of 12000 with 500 per upgrade is 13000 at level 3, before the bonus for pets. Levels
  // below 1 count as 1.
  const all = base + (skill?.upgradeDamage ?? 0) * (Math.max(level, 1) - 1) + petTagBonus(attacker, skill);
  if (logged && !options.filterAttrType) damageLog(attacker, skill?.skillId, ` ${logged}基础系数:`, all);
  return all;
}

function calculateDamage(
  input: DamageInput,
  attack: number,
  factor: BigNumLike,
  digits: number,
  ownSteps: readonly StepName[],
  logged?: string,
) {
  const { attacker, skill, options } = input;
  // The product isn't scaled down yet; `digits` tells how many decimal places it carries. An
  // attack of 1000 and a factor of 15000 make 15,000,000, which with 4 digits means 1500.
  const calculation = new DamageCalculation(BigNumUtil.BigNumMul(attack, factor), digits, attack);
  for (const step of [...ownSteps, ...LAST_STEPS]) {
    const isFiltered = options.filterAttrType?.includes(step);
    // A filtered step is left out altogether with `filterToMe`. Without it the step still runs,
    // but sees no target, so nothing of the target's can count in it.
    if (isFiltered && options.filterToMe) continue;
    // Changes the calculation in place, so each step works on the result of the one before. The
    // input is copied for a filtered step because the next ones still need the target.
    makeDamageLogic[step](calculation, isFiltered ? { ...input, target: undefined } : input);
    if (BattleConfigure.BattleDamageLog && logged && !options.filterAttrType)
      damageLog(
        attacker,
        skill?.skillId,
        ` ${logged}属性加成:${step}`,
        ` 属性值:${attacker.getAttr(step)}`,
        calculation.damage,
      );
  }
  return calculation;
}
