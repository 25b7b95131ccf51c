import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { table } from "../../../table";

/**
 * An activity of the guild. Features add theirs in their `rows/t_Schedule.ts`. Times of day look like "20:00:00";
 * without any, an activity is always open.
 */
export interface Schedule extends Record<string, unknown> {
  activityId: number;
  /** 1: daily, 2: weekly. */
  activityType: 1 | 2;
  activityTag: string;
  activityName: string;
  desc: string;
  funcIcon: string;
  /** `funcId`: the module that must be unlocked. `jump`: the module that the activity's button opens. */
  funcId: number;
  jump: number;
  previewTime: string[];
  startTime: string[];
  endTime: string[];
  ruleNote: string;
}

export default table<Schedule>({
  key: "activityId",
  rows: [
    {
      activityId: 1,
      activityType: 1,
      activityTag: "每日",
      activityName: "宗门捐献",
      desc: "全天",
      funcIcon: "guildDonate",
      funcId: ModuleId.Guild.id,
      jump: ModuleId.Guild.id,
      previewTime: [],
      startTime: [],
      endTime: [],
      ruleNote: "每天可捐献五次，第一次免费。\n捐献为宗门积攒资金，自己也得到宗门贡献。",
    },
    {
      activityId: 2,
      activityType: 1,
      activityTag: "每日",
      activityName: "宗门演武",
      desc: "全天",
      funcIcon: "guildTrial",
      funcId: ModuleId.GuildBoss.id,
      jump: ModuleId.GuildBoss.id,
      previewTime: [],
      startTime: [],
      endTime: [],
      ruleNote: "每八小时可再挑战一次镇院钟。\n打得越重，为宗门带回的宝箱越多，人人有份。",
    },
    {
      activityId: 4,
      activityType: 2,
      activityTag: "每周",
      activityName: "宗门铺补货",
      desc: "周一0点",
      funcIcon: "guildShop",
      funcId: ModuleId.Guild.id,
      jump: ModuleId.Guild.id,
      previewTime: [],
      startTime: [],
      endTime: [],
      ruleNote: "宗门铺每周一0点补货，用宗门贡献换。\n宗门等级越高，上架的货越多。",
    },
    ...(await rowsFromFeatures<Schedule>("t_Schedule")),
  ],
});
