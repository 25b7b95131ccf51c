import { MAX_LANE_MARK } from "../../../../src/GamePackage/Game/Modules/Battle/Const/fightRowTypes";
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { table } from "../../../table";
import t_monster from "./t_monster";

const known = new Set(t_monster.rows.map(({ monsterId }) => monsterId));

/**
 * `mosterId1` lists the monster ids of the first wave, and so on. In a team fight, each lane's number stands before its
 * monsters.
 */
export interface Fight extends Record<string, unknown> {
  fightId: number;
  battleType: number;
  /** 1: against monsters, 3: against players. */
  fightType: number;
  /** Time limit in ms; 0: none. */
  maxTime: number;
  mosterId1: number[];
  mosterId2?: number[];
  mosterId3?: number[];
  /**
   * Where monsters appear. 0: in a visible box within the hero's reach. 1: at a point out of sight. 2: scattered out of
   * sight.
   */
  bornPoint: number;
  monsterSize: number;
  monterDrop: number;
  map: number;
  autoUseSkill: number;
  nextAnimation: string;
  /** `attack` and `hp`: of the common monster, in every wave. Others multiply them by their `strength`. */
  attack: number;
  hp: number;
  /**
   * Idle income in the chapter that has this fight, in gold per minute: `coinIncome` while offline, `coinIncome1` while
   * online.
   */
  coinIncome?: number;
  coinIncome1?: number;
  /** Idle seconds that earn one point of stamina. */
  equipAutoRefineTime?: number;
}

/** Also contains the lanes' numbers. */
export function monstersIn(fight: Fight) {
  const waves = Object.keys(fight).filter((column) => column.startsWith("mosterId"));
  return waves.flatMap((column) => fight[column] as number[]);
}

export default table<Fight>({
  key: "fightId",
  check(fight) {
    const unknown = monstersIn(fight).find((id) => id > MAX_LANE_MARK && !known.has(id));
    return unknown !== undefined && `there is no monster ${unknown}`;
  },
  rows: await rowsFromFeatures<Fight>("t_fight"),
});
