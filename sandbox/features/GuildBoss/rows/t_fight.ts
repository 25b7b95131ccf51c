import { BattleType } from "../../../../src/GamePackage/Configs/GameDefType/BattleType";
import { opensAt } from "../../../balance";
import { balancedFightRow } from "../../Battle/fightRows";
import { monsterId } from "../../Battle/monsters";
import { TRIAL_FIGHT, TRIAL_SECONDS } from "../../Guild/trialBalance";

/** The bell's HP and attack come from the level's row in `t_FactionCopy`, not from this row. */
export default [
  balancedFightRow(TRIAL_FIGHT, opensAt.guild, {
    battleType: BattleType.Reward,
    landscape: "dojo",
    seconds: TRIAL_SECONDS,
    limit: TRIAL_SECONDS,
    cost: 0,
    waves: [[monsterId("bell", "chief")]],
  }),
];
