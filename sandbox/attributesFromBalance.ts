/** In the form that tables and rules need. */
import { FightAttrType } from "../src/GamePackage/Configs/GameDefType/FightAttrType";
import { roundToSignificant } from "./balance";

/** Leaves out those that are 0. `points`: a result of `pointsOf`, or a row of `upgradeSteps`. */
export const pointAttributes = (points: { attack: number; hp: number; defense: number }) =>
  (["attack", "hp", "defense"] as const)
    .filter((kind) => points[kind] > 0)
    .map((kind) => ({ id: FightAttrType[kind], value: Math.max(1, roundToSignificant(points[kind], 3)) }));

/** `bonus`: a result of `bonusOf`, or the `bonus` of a row of `upgradeSteps`. */
export const bonusAttributes = (bonus: number) => [
  { id: FightAttrType.attackPercent, value: bonus },
  { id: FightAttrType.hpPercent, value: bonus },
];
