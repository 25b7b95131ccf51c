/*
 * Makes the fight rows of the dungeons: one for each level, balanced for that level's chapter, and
 * a single one for the trial dungeon.
 */
import { opensAt } from "../../../balance";
import { balancedFightRow } from "../../Battle/fightRows";
import { copyFightId, levels, trial } from "../dungeons";

export default [
  ...levels.map(({ copy, level, chapter }) =>
    balancedFightRow(copyFightId(copy.id, level), chapter, copy.encounter),
  ),
  balancedFightRow(copyFightId(trial.id, 1), opensAt.contract, trial.encounter),
];
