/**
 * Converts attribute points and bonuses from `sandbox/balance` into lists of attributes, as tables and rules need them.
 */
import { FightAttrType } from "../src/GamePackage/Configs/GameDefType/FightAttrType";
import { roundToSignificant } from "./balance";

/**
 * Returns attack, HP and defense as a list of attributes, without those that are 0. For the result of `pointsOf` or a
 * row of `upgradeSteps`.
 */
export const pointAttributes = (points: { attack: number; hp: number; defense: number }) =>
  (["attack", "hp", "defense"] as const)
    .filter((kind) => points[kind] > 0)
    .map((kind) => ({ id: FightAttrType[kind], value: Math.max(1, roundToSignificant(points[kind], 3)) }));

/**
 * Returns an equal bonus on attack and HP as a list of attributes. `bonus` is a result of `bonusOf`, or the `bonus` of
 * a row of `upgradeSteps`.
 */
export const bonusAttributes = (bonus: number) => [
  { id: FightAttrType.attackPercent, value: bonus },
  { id: FightAttrType.hpPercent, value: bonus },
];
