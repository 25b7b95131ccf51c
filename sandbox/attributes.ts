/** The balance sheet's points and bonuses as the lists of attributes that tables and rules hold. */
import { FightAttrType } from "../src/GamePackage/Configs/GameDefType/FightAttrType";
import { roundToSignificant } from "./balance";

/** For `pointsOf(…)` or a ladder's step; what is 0 is left out. */
export const pointAttributes = (points: { attack: number; hp: number; defense: number }) =>
  (["attack", "hp", "defense"] as const)
    .filter((kind) => points[kind] > 0)
    .map((kind) => ({ id: FightAttrType[kind], value: Math.max(1, roundToSignificant(points[kind], 3)) }));

/** For `bonusOf(…)` or a step's `bonus`. */
export const bonusAttributes = (bonus: number) => [
  { id: FightAttrType.attackPercent, value: bonus },
  { id: FightAttrType.hpPercent, value: bonus },
];
