import { BattleType } from "../../../../src/GamePackage/Configs/GameDefType/BattleType";
import { opensAt } from "../../../balance";
import { balancedFightRow } from "../../Battle/fightRows";
import { monsterId } from "../../Battle/monsters";
import { DREAM_FIGHT, FIGHT_SECONDS } from "../dreamlandBossBalance";

/** The boss's HP and attack come from its levels, not from this row. */
export default [
  balancedFightRow(DREAM_FIGHT, opensAt.guildBoss, {
    battleType: BattleType.Dreamland,
    landscape: "dream",
    seconds: FIGHT_SECONDS,
    limit: FIGHT_SECONDS,
    cost: 0,
    waves: [[monsterId("scorpion", "chief")]],
  }),
];
