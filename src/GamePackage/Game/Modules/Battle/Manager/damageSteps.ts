import { FightAttrType as Attr, type BigNum, BigNumUtil } from "#game";
import { BattleConfigure } from "../Const/BattleConfigure";
import { BattleRecordMarkType, FightType } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import { HUNDRED_PERCENT } from "../Skill/skillEnums";
import type { SkillRow } from "../Skill/skillRows";
import { damageLog } from "../Tools/battleLog";
import { share } from "../Tools/bigNumberArithmetic";
import { FormulaUtil } from "../Tools/FormulaUtil";

export interface DamageOptions {
  /** Replaces the share in the skill's row: of the attack or, for splash damage, of `damage` (ten-thousandths). */
  initialDamage?: number;
  addAllPetAtt?: boolean;
  /**
   * For splash damage that is a share of a normal attack: steps of the calculation that ignore the target or, with
   * `filterToMe`, are left out.
   */
  filterAttrType?: readonly number[];
  filterToMe?: boolean;
  /** For splash damage: that of the hit or normal attack on which it is based. */
  damage?: string | number;
}

export interface DamageInput {
  fightType: FightType;
  attacker: Entity;
  /** Also unset if it doesn't matter, as for damage over time. */
  target?: Entity;
  skill?: SkillRow;
  level: number;
  options: DamageOptions;
  /** If false, no hit is critical. */
  mayDraw: boolean;
}

/**
 * Factors are multiplied as whole numbers (only that of a critical hit may have a fraction), and the extra digits are
 * dropped once at the end, to avoid rounding errors.
 */
export class DamageCalculation {
  isCrit = false;

  constructor(
    public value: BigNum,
    private position: number,
    /** Minus the target's defence. */
    readonly attack: number,
  ) {}

  times(factor: number | string, digits: number) {
    this.value = BigNumUtil.BigNumMul(this.value, factor);
    this.position += digits;
  }

  /** `factor` is in the attribute's unit, such as ten-thousandths. */
  scale(factor: number | string, attribute: Attr) {
    this.times(factor, FormulaUtil.getPosition(attribute));
  }

  /** At least 1. */
  get damage() {
    return BigNumUtil.BitOffset(this.value, this.position).toString();
  }
}

type Step = (calculation: DamageCalculation, input: DamageInput) => void;

/** In ten-thousandths: however large the target's reduction, a `contest` leaves a hundredth of the damage. */
const MIN_FACTOR = 100;

const coefficient =
  (attribute: Attr): Step =>
  (calculation, { attacker }) => {
    if (attacker.attr(attribute)) calculation.scale(attacker.getAttr(attribute), attribute);
  };

/** With `isChangeable`, passive rules that weaken monsters can lower a reduction below 0. */
const contest =
  (bonus: Attr, reduction: Attr, isChangeable = false): Step =>
  (calculation, { attacker, target, skill }) => {
    const change = isChangeable && target ? target.getTemporaryAttr(reduction) : 0;
    const net =
      attacker.attr(bonus) +
      attacker.getTemporaryAttr(bonus, skill) -
      (target?.attr(reduction) ?? 0) -
      change;
    if (net !== 0) calculation.scale(Math.max(MIN_FACTOR, Math.floor(net) + HUNDRED_PERCENT), bonus);
  };

const resistance =
  (reduction: Attr): Step =>
  (calculation, { target }) => {
    const cut = Math.floor(target?.attr(reduction) ?? 0);
    if (cut) calculation.times(Math.max(0, HUNDRED_PERCENT - cut), 4);
  };

function addBonus(calculation: DamageCalculation, attribute: Attr, bonus: number) {
  if (bonus) calculation.scale(Math.floor(bonus) + HUNDRED_PERCENT, attribute);
}

function isCritical({ attacker, skill, mayDraw }: DamageInput, attribute: Attr, chance: number) {
  const key = { target: attacker, type: BattleRecordMarkType.Skill, skillId: skill?.skillId ?? -1 };
  return (
    mayDraw && attacker.battleUtil.proxyIsLottery(chance, 10 ** FormulaUtil.getPosition(attribute), key) === 1
  );
}

export const makeDamageLogic = {
  [Attr.skillCoefficient]: (calculation, { attacker }) =>
    calculation.scale(attacker.getAttr(Attr.skillCoefficient), Attr.skillCoefficient),
  [Attr.attackCoefficient]: coefficient(Attr.attackCoefficient),
  [Attr.petAttCoefficient]: coefficient(Attr.petAttCoefficient),

  [Attr.attackAddHurt]: contest(Attr.attackAddHurt, Attr.attackReduceHit, true),
  [Attr.hurtAdd]: contest(Attr.hurtAdd, Attr.hurtReduce),
  [Attr.skillAddHurt]: contest(Attr.skillAddHurt, Attr.skillReduceHurt, true),
  [Attr.petDamageAdd]: contest(Attr.petDamageAdd, Attr.petReduceHit),

  [Attr.PeltReduceHit]: resistance(Attr.PeltReduceHit),
  [Attr.beaBackReduceHit]: resistance(Attr.beaBackReduceHit),

  [Attr.critDamage](calculation, input) {
    const { attacker, target } = input;
    calculation.isCrit = isCritical(
      input,
      Attr.crit,
      attacker.attr(Attr.crit) - (target?.attr(Attr.resistCrit) ?? 0),
    );
    const strength = Math.floor(attacker.attr(Attr.critDamage));
    if (!calculation.isCrit || !strength) return;
    const resisted = Math.max(HUNDRED_PERCENT, Math.floor(target?.attr(Attr.resistCritHit) ?? 0));
    const factor = Math.min(strength / resisted, BattleConfigure.CritLimit);
    calculation.times(factor, 0);
    damageLog(attacker, "critDamageNum:", factor, "resistCritHit:", resisted);
  },

  [Attr.skillCritHurt](calculation, input) {
    const { attacker } = input;
    const strength = attacker.attr(Attr.skillCritHurt);
    if (!isCritical(input, Attr.skillCrit, attacker.attr(Attr.skillCrit)) || !strength) return;
    const secondHit = BigNumUtil.BigNumMul(calculation.attack, attacker.getAttr(Attr.attackCoefficient));
    const added = BigNumUtil.BigNumMul(secondHit, Math.floor(strength) + HUNDRED_PERCENT);
    calculation.value = BigNumUtil.BigNumAdd(calculation.value, added);
    calculation.isCrit = true;
  },

  [Attr.inbornSkillDamageAdd]: (calculation, { attacker }) =>
    addBonus(calculation, Attr.inbornSkillDamageAdd, attacker.attr(Attr.inbornSkillDamageAdd)),

  [Attr.bossDamage](calculation, { attacker, target }) {
    if (target?.isBoss) addBonus(calculation, Attr.bossDamage, attacker.attr(Attr.bossDamage));
  },

  [Attr.bossReduceHit](calculation, { target }) {
    const cut = target?.isBoss ? Math.floor(target.attr(Attr.bossReduceHit)) : 0;
    if (cut) calculation.value = BigNumUtil.BigNumSub(calculation.value, share(calculation.value, cut));
  },

  [Attr.normalDamageAdd](calculation, { fightType, attacker, skill }) {
    if (fightType !== FightType.Normal) return;
    addBonus(calculation, Attr.normalDamageAdd, attacker.attr(Attr.normalDamageAdd));
    addBonus(calculation, Attr.normalDamageAdd, attacker.getTemporaryAttr(Attr.normalDamageAdd, skill));
  },

  [Attr.pvpReduce](calculation, { fightType, target }) {
    const cut = fightType === FightType.Pvp ? Math.floor(target?.attr(Attr.pvpReduce) ?? 0) : 0;
    if (cut) calculation.scale(Math.max(1, HUNDRED_PERCENT - cut), Attr.pvpReduce);
  },
} satisfies { [Attribute in Attr]?: Step };

export type StepName = keyof typeof makeDamageLogic;
