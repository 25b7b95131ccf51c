import { RankType } from "../../../../src/GamePackage/Configs/GameDefType/RankType";
import type { Board } from "../../Rank/tables/t_rank";
import { allRaces } from "../races";

/** Each race is a group of its own, because its window shows no other ranking. */
export default allRaces.map(({ type, name, unit, says }): Board => {
  const rankType = RankType[type];
  return { rankType, group: 100 + rankType, groupTab: name, name, attrName2: unit, attrShow: says };
});
