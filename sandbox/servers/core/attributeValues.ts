/*
 * Sums a player's attribute bonuses in whole numbers and turns the totals into combat power.
 * `totalAttributes` starts from the base values, adds the bonuses and only then derives the final
 * attributes, which need the finished sums. Its result goes to `totalPower`, which weighs each
 * entry by the table's coefficients. Nothing is kept between calls, so caching is up to the
 * caller.
 */
import { heroAttack, heroDefense, heroHp } from "../../balance";
import type { GameTables } from "../tables";
import { FightAttrType } from "./enums";

export type AttributeName = keyof typeof FightAttrType;
export type AttributeValues = ReadonlyMap<FightAttrType, bigint>;

export interface Strength {
  attributes: AttributeValues;
  power: bigint;
}

/** `id` is a `FightAttrType`. */
export interface AttributeBonus {
  id: number;
  value: number | bigint;
}

/** Percentages and factors are stored in units of 1/10,000. */
const HUNDRED_PERCENT = 10_000n;

/** Of every player, without any feature. */
const BASE_ATTRIBUTES: { [Attribute in AttributeName]?: number } = {
  attack: heroAttack(1),
  hp: heroHp(1),
  defense: heroDefense(1),
  attackSpeed: 10_000,
  attackCoefficient: 10_000,
  skillCoefficient: 10_000,
  PeltCoefficient: 10_000,
  beaBackCoefficient: 10_000,
  critDamage: 15_000,
  cureWeight: 100,
  beaBackInterval: 1000,
};

/**
 * Attributes whose combat power grows with the attack speed: it is multiplied by 1 + (speed - `PLAIN_SPEED`) /
 * `SPEED_SCALE`.
 */
const MAIN = [FightAttrType.finalAttack, FightAttrType.finalHp, FightAttrType.finalDefense];
const PLAIN_SPEED = 9000n;
const SPEED_SCALE = 100_000n;

/** `t_AttEnum` gives the combat power per attribute point, in millionths. */
const WORTH_SCALE = 1_000_000n;

export function totalAttributes(bonuses: Iterable<AttributeBonus>): AttributeValues {
  const values = new Map<FightAttrType, bigint>();
  const of = (name: AttributeName) => values.get(FightAttrType[name]) ?? 0n;
  // Fractions are cut off first, because BigInt throws on a number that isn't whole.
  const add = (id: FightAttrType, value: number | bigint) =>
    values.set(id, (values.get(id) ?? 0n) + (typeof value === "bigint" ? value : BigInt(Math.floor(value))));
  // Multiplies by all shares before dividing once, so that only one rounding takes place: 105 with
  // shares of 1000 and 500 gives 105 * 11,000 * 10,500 / 100,000,000 = 121, while rounding after
  // each share would give 120.
  const raised = (value: bigint, ...shares: AttributeName[]) =>
    shares.reduce((product, share) => product * (HUNDRED_PERCENT + of(share)), value) /
    HUNDRED_PERCENT ** BigInt(shares.length);

  for (const [name, value] of Object.entries(BASE_ATTRIBUTES))
    add(FightAttrType[name as AttributeName], value);
  for (const { id, value } of bonuses) add(id, value);

  const { finalAttack, finalHp, finalDefense, finalAttackSpeed, finalHpRecover } = FightAttrType;
  // `attackEx` joins after the first two shares, so only `finalAttackAdd` raises it. What a bonus
  // gave to `finalAttack` directly is already in the map and stays unraised.
  add(
    finalAttack,
    raised(raised(of("attack"), "attackAdd", "attackPercent") + of("attackEx"), "finalAttackAdd"),
  );
  // Has to come before the recovery below, which divides by `finalHp`.
  add(finalHp, raised(raised(of("hp"), "hpPercent") + of("hpEx"), "finalHpAdd"));
  add(finalDefense, raised(of("defense"), "defenseAcc", "finalDefenseAdd"));
  add(finalAttackSpeed, raised(of("attackSpeed"), "attackSpeedPercent", "finalAttackSpeedAdd"));
  // Converts recovered hit points per second into a share of all hit points.
  add(finalHpRecover, raised(HUNDRED_PERCENT * of("hpRecover"), "finalHpRecoverAdd") / (of("finalHp") || 1n));
  return values;
}

export function totalPower(values: AttributeValues, level: number, worths: GameTables["t_AttEnum"]) {
  const speed = values.get(FightAttrType.finalAttackSpeed) ?? 0n;
  let sum = 0n;
  for (const [id, value] of values) {
    // An attribute without a row in the table adds nothing here.
    const { coefficientPro = 0, UpCoefficientPro = 0 } = worths[id] ?? {};
    const worth = value * BigInt(Math.round(coefficientPro + UpCoefficientPro * level));
    // At speed 10,000 a main attribute counts 101,000 / 100,000 = 1.01 times. The others get the
    // plain scale, so that one division at the end fits the whole sum.
    sum += worth * (MAIN.includes(id) ? SPEED_SCALE + speed - PLAIN_SPEED : SPEED_SCALE);
  }
  return sum / (WORTH_SCALE * SPEED_SCALE) + (values.get(FightAttrType.FakeCombat) ?? 0n);
}
