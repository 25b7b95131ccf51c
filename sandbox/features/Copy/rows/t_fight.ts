import { opensAt } from "../../../balance";
import { suitedFight } from "../../Battle/fights";
import { fightOf, levels, trial } from "../copies";

export default [
  ...levels.map(({ copy, level, chapter }) => suitedFight(fightOf(copy.id, level), chapter, copy.encounter)),
  suitedFight(fightOf(trial.id, 1), opensAt.contract, trial.encounter),
];
