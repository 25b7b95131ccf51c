/** Converts the points and bonuses of `sandbox/balance` into lists of attributes for tables and rules. */
import { FightAttrType } from "../src/GamePackage/Configs/GameDefType/FightAttrType";
import { roundToSignificant } from "./balance";

/** Attribute list for the result of `pointsOf` or a row of `upgradeSteps`. Leaves out attributes that are 0. */
export const pointAttributes = (points: { attack: number; hp: number; defense: number }) =>
  (["attack", "hp", "defense"] as const)
    .filter((kind) => points[kind] > 0)
    .map((kind) => ({ id: FightAttrType[kind], value: Math.max(1, roundToSignificant(points[kind], 3)) }));

/** Attribute list for the result of `bonusOf`, or for the `bonus` of a row of `upgradeSteps`. */
export const bonusAttributes = (bonus: number) => [
  { id: FightAttrType.attackPercent, value: bonus },
  { id: FightAttrType.hpPercent, value: bonus },
];
