import { RankType } from "../../../../src/GamePackage/Configs/GameDefType/RankType";
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { table } from "../../../table";

enum Group {
  Progress = 1,
  Guilds = 2,
  Arena = 3,
  Offer = 4,
  Spirits = 5,
}

/** Features can add more in their `rows/t_rank.ts`. */
export interface Board {
  rankType: RankType;
  /** Rankings with the same number are tabs of one window. */
  group: number;
  groupTab: string;
  /** Title of the window; by default made of `groupTab`. */
  name?: string;
  /** `attrName2`: title of the column with the scores. `attrShow`: text for a score, which replaces "%s". */
  attrName2: string;
  attrShow: string;
}

const own: Board[] = [
  {
    rankType: RankType.Chapter,
    group: Group.Progress,
    groupTab: "关卡",
    attrName2: "关卡",
    attrShow: "第%s关",
  },
  {
    rankType: RankType.Tower,
    group: Group.Progress,
    groupTab: "试炼塔",
    attrName2: "层数",
    attrShow: "%s层",
  },
  {
    rankType: RankType.WarriorSpirit,
    group: Group.Spirits,
    groupTab: "战魂",
    attrName2: "古寺层数",
    attrShow: "%s层",
  },
  {
    rankType: RankType.GuildCombat,
    group: Group.Guilds,
    groupTab: "宗门",
    attrName2: "战力",
    attrShow: "%s",
  },
  {
    rankType: RankType.SingleArena,
    group: Group.Arena,
    groupTab: "擂台",
    attrName2: "积分",
    attrShow: "%s分",
  },
  {
    rankType: RankType.BossReward,
    group: Group.Offer,
    groupTab: "悬赏",
    attrName2: "伤害",
    attrShow: "%s",
  },
];

/** Within a group, in the order of the tabs. */
export default table({
  key: "id",
  check: ({ attrShow }) => !attrShow.includes("%s") && 'attrShow has no "%s" for the value',
  rows: [...own, ...(await rowsFromFeatures<Board>("t_rank"))].map((board, index) => ({
    id: index + 1,
    name: `${board.groupTab}排行`,
    ...board,
    attrName1: "排名",
    attrName3: "",
    showNum: 50,
    /** Despite its name, `showHero` 1 would hide the players' pictures in the rows. */
    showHero: 0,
  })),
});
