import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { RankType } from "../../Configs/GameDefType/RankType";

/** Leaderboards of one group are the tabs of one screen. */
export class RankConfiger {
  static getGroupByType(type: RankType) {
    const boards = Object.values(DynamicConfigData.t_rank ?? {});
    const own = boards.findLast(({ rankType }) => rankType === type);
    return own && boards.filter(({ group }) => group === own.group);
  }

  static isOfGuilds(type: RankType) {
    return type === RankType.GuildCombat || type === RankType.GuildCostRank;
  }

  /** Title of the scores in the leaderboard at `index` of the type's group. */
  static getAttrName2(type: RankType, index = 0): string {
    return RankConfiger.getGroupByType(type)?.[index]?.attrName2 ?? "";
  }
}
