import { BattleType } from "../../../../src/GamePackage/Configs/GameDefType/BattleType";
import { opensAt } from "../../../balance";
import { suitedFight } from "../../Battle/fights";
import { monsterId } from "../../Battle/monsters";
import { TRIAL_FIGHT, TRIAL_SECONDS } from "../../Guild/bell";

/** The bell takes life and attack from its levels instead. */
export default [
  suitedFight(TRIAL_FIGHT, opensAt.guild, {
    battleType: BattleType.Reward,
    landscape: "dojo",
    seconds: TRIAL_SECONDS,
    limit: TRIAL_SECONDS,
    cost: 0,
    waves: [[monsterId("bell", "chief")]],
  }),
];
