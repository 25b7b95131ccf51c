/*
 * Turns planned points and bonuses into lists of `FightAttrType` ids with their values.
 */
import { FightAttrType } from "../src/GamePackage/Configs/GameDefType/FightAttrType";
import { roundToSignificant } from "./balance";

/**
 * Zeros drop out; a positive share gives at least 1, even if it rounds to 0.
 */
export const pointAttributes = (points: { attack: number; hp: number; defense: number }) =>
  (["attack", "hp", "defense"] as const)
    .filter((kind) => points[kind] > 0)
    .map((kind) => ({ id: FightAttrType[kind], value: Math.max(1, roundToSignificant(points[kind], 3)) }));

/** In units of 1/10,000. */
export const bonusAttributes = (bonus: number) => [
  { id: FightAttrType.attackPercent, value: bonus },
  { id: FightAttrType.hpPercent, value: bonus },
];
