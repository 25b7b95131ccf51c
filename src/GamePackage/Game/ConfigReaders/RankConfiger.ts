import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import type { RankType } from "../../Configs/GameDefType/RankType";

/** The leaderboards that one screen shows as its tabs. */
export class RankConfiger {
  private static groups?: Map<RankType, any[]>;

  /** In the table's order. */
  static getGroupByType(type: RankType) {
    RankConfiger.groups ??= groupsByType(Object.values(DynamicConfigData.t_rank ?? {}));
    return RankConfiger.groups.get(type);
  }

  /** What the ranked value is called. */
  static getAttrName2(type: RankType, index = 0): string {
    return RankConfiger.getGroupByType(type)?.[index]?.attrName2 ?? "";
  }
}

function groupsByType(boards: any[]) {
  return new Map<RankType, any[]>(
    boards.map(({ rankType, group }) => [rankType, boards.filter((board) => board.group === group)]),
  );
}
