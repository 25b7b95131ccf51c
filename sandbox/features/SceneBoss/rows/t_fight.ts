import { BattleType } from "../../../../src/GamePackage/Configs/GameDefType/BattleType";
import { balancedFightRow } from "../../Battle/fightRows";
import { monsterId } from "../../Battle/monsters";
import { bosses, isBeast, monsterOf, valleys } from "../valleys";

/** After this long, a player of normal strength has little HP left. */
const SURVIVAL_SECONDS = 600;

/** The server keeps the boss's HP; in the client's fight the boss only stands and attacks. */
export default bosses.map(({ fightId, kind, valley }) => {
  const row = balancedFightRow(fightId, valleys[valley - 1].from, {
    battleType: BattleType.SceneBoss,
    landscape: "moor",
    inSight: true,
    seconds: SURVIVAL_SECONDS,
    limit: 0,
    cost: 0.8,
    waves: [[monsterId(isBeast(kind) ? "bear" : kind, "chief")]],
  });
  return { ...row, mosterId1: isBeast(kind) ? [monsterOf(kind)] : row.mosterId1 };
});
