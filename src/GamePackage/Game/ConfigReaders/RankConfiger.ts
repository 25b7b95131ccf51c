import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { RankType } from "../../Configs/GameDefType/RankType";

/** Reads the table of leaderboards. Leaderboards of one group are the tabs of one screen. */
export class RankConfiger {
  /** Returns all leaderboards of the same group, in the table's order. */
  static getGroupByType(type: RankType) {
    const boards = Object.values(DynamicConfigData.t_rank ?? {});
    const own = boards.findLast(({ rankType }) => rankType === type);
    return own && boards.filter(({ group }) => group === own.group);
  }

  /** Whether the leaderboard ranks guilds, not players. */
  static isOfGuilds(type: RankType) {
    return type === RankType.GuildCombat || type === RankType.GuildCostRank;
  }

  /**
   * Returns what a leaderboard ranks players by, such as combat power. `index` selects the leaderboard within the group
   * of `type`.
   */
  static getAttrName2(type: RankType, index = 0): string {
    return RankConfiger.getGroupByType(type)?.[index]?.attrName2 ?? "";
  }
}
