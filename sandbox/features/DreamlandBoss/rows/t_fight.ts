import { BattleType } from "../../../../src/GamePackage/Configs/GameDefType/BattleType";
import { opensAt } from "../../../balance";
import { suitedFight } from "../../Battle/fights";
import { monsterId } from "../../Battle/monsters";
import { DREAM_FIGHT, SECONDS } from "../dream";

/** The boss takes life and attack from its levels instead. */
export default [
  suitedFight(DREAM_FIGHT, opensAt.guildBoss, {
    battleType: BattleType.Dreamland,
    landscape: "dream",
    seconds: SECONDS,
    limit: SECONDS,
    cost: 0,
    waves: [[monsterId("scorpion", "chief")]],
  }),
];
