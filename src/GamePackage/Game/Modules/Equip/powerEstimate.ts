import { DynamicConfigData, FightAttrType, ModelManager } from "#game";
import type { PieceValues } from "./equipmentTexts";

const { attack, hp, defense, attackSpeed, finalAttack, finalHp, finalDefense, finalAttackSpeed } =
  FightAttrType;

/**
 * For each base attribute of equipment that counts towards combat power: the final attribute, which is the player's
 * total after all bonuses. `t_AttEnum` contains the power per point of the final attribute.
 */
const FINAL: Partial<Record<number, FightAttrType>> = {
  [attack]: finalAttack,
  [hp]: finalHp,
  [defense]: finalDefense,
};

/**
 * Attack speed multiplies the combat power of equipment's base attributes. The factor is 1 at `PLAIN_SPEED`, and grows
 * by 1 for each further `SPEED_SCALE`.
 */
const PLAIN_SPEED = 9000;
const SPEED_SCALE = 100_000;
/** The data table gives the combat power per attribute point in millionths. */
const WORTH_SCALE = 1_000_000;

function worthOf(attribute: FightAttrType, level: number) {
  const { coefficientPro = 0, UpCoefficientPro = 0 } = DynamicConfigData.t_AttEnum[attribute] ?? {};
  return (coefficientPro + UpCoefficientPro * level) / WORTH_SCALE;
}

type Question = [values: PieceValues, isSlotTaken: boolean, level?: number];

/**
 * Returns how much combat power a piece of equipment gives the player. The player's present attributes count as those
 * without the piece or, if its slot is taken (`isSlotTaken`), as those with it.
 */
export function estimatePower(...question: Question) {
  const { worn, bare } = powers(...question);
  return Math.floor(worn) - Math.floor(bare);
}

/** Like `estimatePower`, but unrounded, so that rounding doesn't decide which of two pieces is better. */
export function exactPower(...question: Question) {
  const { worn, bare } = powers(...question);
  return worn - bare;
}

function powers(
  ...[{ baseAttr = {}, specialAttr = {} }, isSlotTaken, level = ModelManager.PlayerModel.level]: Question
) {
  const power = (isWorn: boolean) => {
    const total = (id: FightAttrType, own: number) =>
      Number(ModelManager.PlayerRoleModel.getAttrValue(id)) - (isSlotTaken ? own : 0) + (isWorn ? own : 0);
    let sum = 0;
    for (const { id, value } of Object.values(baseAttr)) {
      const final = FINAL[id];
      if (final) sum += total(id, value) * worthOf(final, level);
    }
    sum *= 1 + (total(finalAttackSpeed, baseAttr[attackSpeed]?.value ?? 0) - PLAIN_SPEED) / SPEED_SCALE;
    for (const { id, value } of Object.values(specialAttr)) sum += total(id, value) * worthOf(id, level);
    return sum;
  };
  return { worn: power(true), bare: power(false) };
}
