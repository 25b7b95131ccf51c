/*
 * Adds the leaderboard that ranks a guild's members by their damage in the trial.
 */
import { RankType } from "../../../../src/GamePackage/Configs/GameDefType/RankType";
import type { Board } from "../../Rank/tables/t_rank";

export default [
  {
    rankType: RankType.GuildCopyDamage,
    group: 6,
    groupTab: "演武",
    attrName2: "伤害",
    attrShow: "%s",
  },
] satisfies Board[];
