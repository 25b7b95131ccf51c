import { MAX_LANE_MARK } from "../../../../src/GamePackage/Game/Modules/Battle/Const/fightRows";
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { table } from "../../../table";
import t_monster from "./t_monster";

const known = new Set(t_monster.rows.map(({ monsterId }) => monsterId));

/** A fight against waves of monsters; the ids of wave n stand in the column `mosterId` and n. */
export interface Fight extends Record<string, unknown> {
  fightId: number;
  battleType: number;
  /** 1 against monsters, 3 against players. */
  fightType: number;
  /** Milliseconds; 0 for no limit. */
  maxTime: number;
  mosterId1: number[];
  mosterId2?: number[];
  mosterId3?: number[];
  /** Where monsters appear: 0 in the box, which lies in sight and in the hero's reach; out of sight 1 at a point, 2 scattered. */
  bornPoint: number;
  monsterSize: number;
  monterDrop: number;
  map: number;
  autoUseSkill: number;
  nextAnimation: string;
  /** Of a common monster in it, in every wave; each monster has its own factors, `strength`. */
  attack: number;
  hp: number;
  /** Gold that a minute brings, offline and online. */
  coinIncome?: number;
  coinIncome1?: number;
  /** Seconds for each piece that the furnace makes meanwhile. */
  equipAutoRefineTime?: number;
}

export default table<Fight>({
  key: "fightId",
  check(fight) {
    const waves = Object.keys(fight).filter((column) => column.startsWith("mosterId"));
    const ids = waves.flatMap((column) => fight[column] as number[]);
    const unknown = ids.find((id) => id > MAX_LANE_MARK && !known.has(id));
    return unknown !== undefined && `there is no monster ${unknown}`;
  },
  rows: await rowsFromFeatures<Fight>("t_fight"),
});
