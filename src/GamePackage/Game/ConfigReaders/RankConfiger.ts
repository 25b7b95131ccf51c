import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { RankType } from "../../Configs/GameDefType/RankType";

/** The leaderboards that one screen shows as its tabs. */
export class RankConfiger {
  /** In the table's order. */
  static getGroupByType(type: RankType) {
    const boards = Object.values(DynamicConfigData.t_rank ?? {});
    const own = boards.findLast(({ rankType }) => rankType === type);
    return own && boards.filter(({ group }) => group === own.group);
  }

  /** Its rows are guilds, not players. */
  static isOfGuilds(type: RankType) {
    return type === RankType.GuildCombat || type === RankType.GuildCostRank;
  }

  /** What the ranked value is called. */
  static getAttrName2(type: RankType, index = 0): string {
    return RankConfiger.getGroupByType(type)?.[index]?.attrName2 ?? "";
  }
}
