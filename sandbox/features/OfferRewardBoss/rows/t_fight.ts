import { BattleType } from "../../../../src/GamePackage/Configs/GameDefType/BattleType";
import { opensAt } from "../../../balance";
import { balancedFightRow } from "../../Battle/fightRows";
import { monsterId } from "../../Battle/monsters";
import { FIGHT, FIGHT_SECONDS } from "../offerBossBalance";

/** The boss's HP and attack come from its levels in `t_CopyBossReward`, not from this row. */
export default [
  balancedFightRow(FIGHT, opensAt.offerBoss, {
    battleType: BattleType.OfferReward,
    landscape: "moor",
    seconds: FIGHT_SECONDS,
    limit: FIGHT_SECONDS,
    cost: 0,
    waves: [[monsterId("ogre", "chief")]],
  }),
];
