import { FightAttrType } from "../../../Configs/GameDefType/FightAttrType";

export type PieceValues = Records["PItem_SpecialData"];

export interface Wearer {
  level: number;
  attribute(id: FightAttrType): number;
  attributeTable: Partial<Record<number, Tables["t_AttEnum"]>>;
}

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

/**
 * An estimate of the wearer's combat power with and without a piece, for client and server. With `isSlotTaken`, the
 * wearer's present attributes are treated as if they included those of the piece.
 */
export function powersOf(
  { baseAttr = {}, specialAttr = {} }: PieceValues,
  isSlotTaken: boolean,
  { level, attribute, attributeTable }: Wearer,
) {
  const worthOf = (id: FightAttrType) => {
    const { coefficientPro = 0, UpCoefficientPro = 0 } = attributeTable[id] ?? {};
    return (coefficientPro + UpCoefficientPro * level) / WORTH_SCALE;
  };
  const power = (isWorn: boolean) => {
    const total = (id: FightAttrType, own: number) =>
      attribute(id) - (isSlotTaken ? own : 0) + (isWorn ? own : 0);
    let sum = 0;
    for (const { id, value } of Object.values(baseAttr)) {
      const final = FINAL[id];
      if (final) sum += total(id, value) * worthOf(final);
    }
    sum *= 1 + (total(finalAttackSpeed, baseAttr[attackSpeed]?.value ?? 0) - PLAIN_SPEED) / SPEED_SCALE;
    for (const { id, value } of Object.values(specialAttr)) sum += total(id, value) * worthOf(id);
    return sum;
  };
  return { worn: power(true), bare: power(false) };
}

/** Unrounded, so that rounding doesn't decide which of two pieces is better. */
export function powerGain(...args: Parameters<typeof powersOf>) {
  const { worn, bare } = powersOf(...args);
  return worn - bare;
}
