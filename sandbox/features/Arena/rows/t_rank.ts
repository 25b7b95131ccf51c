/*
 * Describes the ladder's board in the ranking list: its tab, title and score column.
 */
import { RankType } from "../../../../src/GamePackage/Configs/GameDefType/RankType";
import type { Board } from "../../Rank/tables/t_rank";

export default [
  {
    rankType: RankType.Arena,
    group: 25,
    groupTab: "排位",
    name: "跨服排位赛",
    attrName2: "积分",
    attrShow: "%s",
  },
] satisfies Board[];
