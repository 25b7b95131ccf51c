import { DynamicConfigData, FightAttrType, ModelManager } from "#game";
import type { PieceValues } from "./pieceDisplay";

const { attack, hp, defense, attackSpeed, finalAttack, finalHp, finalDefense, finalAttackSpeed } =
  FightAttrType;

/** The base attributes that add combat power, and the player's totals after all bonuses. */
const FINAL: Partial<Record<number, FightAttrType>> = {
  [attack]: finalAttack,
  [hp]: finalHp,
  [defense]: finalDefense,
};

/**
 * Attack speed multiplies the combat power of base attributes. The factor is 1 at `PLAIN_SPEED`, and grows by 1 for
 * each further `SPEED_SCALE`.
 */
const PLAIN_SPEED = 9000;
const SPEED_SCALE = 100_000;
/** Combat power per attribute point is in millionths. */
const WORTH_SCALE = 1_000_000;

function worthOf(attribute: FightAttrType, level: number) {
  const { coefficientPro = 0, UpCoefficientPro = 0 } = DynamicConfigData.t_AttEnum[attribute] ?? {};
  return (coefficientPro + UpCoefficientPro * level) / WORTH_SCALE;
}

type EstimateArgs = [values: PieceValues, isSlotTaken: boolean, level?: number];

/** With `isSlotTaken`, the player's present attributes are treated as if they included those of the piece. */
export function estimatePower(...args: EstimateArgs) {
  const { worn, bare } = powers(...args);
  return Math.floor(worn) - Math.floor(bare);
}

/** So that rounding doesn't decide which of two pieces is better. */
export function exactPower(...args: EstimateArgs) {
  const { worn, bare } = powers(...args);
  return worn - bare;
}

function powers(
  ...[{ baseAttr = {}, specialAttr = {} }, isSlotTaken, level = ModelManager.PlayerModel.level]: EstimateArgs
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
