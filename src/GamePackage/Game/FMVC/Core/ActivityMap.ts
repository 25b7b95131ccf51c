import type { BaseModel } from "#core";
import { ActivityType } from "../../../Configs/GameDefType/ActivityType";
import { RankType } from "../../../Configs/GameDefType/RankType";
import type { LoginPopup } from "../../LiveEvents/BaseActModel";

/** A model whose class serves several activities, each with an instance of its own. */
export type ActivityDataModel = BaseModel & {
  _initData(activity: ActivityEntry): void;
  upateActData?(push: Pushes["Activity_UpdateData"]): void;
  getLoginInfo?(): LoginPopup | null;
  updateRed?(): void;
};
type ActivityModelClass = new () => ActivityDataModel;

/** Where an activity's module leads, and what keeps the activity's data. */
export interface ActivityEntry {
  view: string;
  /** -1: its data don't go through a model of its own. */
  actType: number;
  gamePlayType?: number;
  model?: ActivityModelClass;
  /** The module's id; `initConfig` writes it. */
  moduleId?: number;
  [setting: string]: unknown;
}

/** Ties the server's activities to the client's code. Features add the activities they bring along. */
export class ActivityMap {
  /** By module id. */
  static readonly actWinMap: Record<number, ActivityEntry> = {};
  static readonly actConfigByName: Record<string, ActivityEntry> = {};
  static readonly actConfigByActType: Record<number, ActivityEntry> = {};
  /** The window that shows a group of activities as its tabs. */
  static readonly ActivityFrame: Record<number, string> = { 2: "ActivityFrame1View" };

  /** The leaderboard of each race. */
  static readonly actRankType: { [Type in ActivityType]?: RankType } = {
    [ActivityType.RunChampionship]: RankType.RunChampionship,
    [ActivityType.ChapterRank]: RankType.ChapterRank,
    [ActivityType.CostItemRank]: RankType.CostItemRank,
    [ActivityType.SummonRank]: RankType.SummonRank,
    [ActivityType.Arena]: RankType.Arena,
    [ActivityType.BossReward]: RankType.BossReward,
    [ActivityType.GuildCostRank]: RankType.GuildCostRank,
    [ActivityType.CostItemRank2]: RankType.CostItemRank2,
    [ActivityType.CostItemRank3]: RankType.CostItemRank3,
    [ActivityType.SummonRank2]: RankType.SummonRank2,
    [ActivityType.GemLvRank]: RankType.GemLvRank,
    [ActivityType.CostItemRank4]: RankType.CostItemRank4,
    [ActivityType.FishGameRank]: RankType.FishGameRank,
    [ActivityType.WarriorSpiritRank]: RankType.WarriorSpiritRank,
    [ActivityType.SceneBossRank]: RankType.SceneBossRank,
  };

  static initConfig() {
    for (const [id, entry] of Object.entries(ActivityMap.actWinMap)) {
      entry.moduleId = Number(id);
      ActivityMap.actConfigByName[entry.view] = entry;
      if (entry.actType !== -1) ActivityMap.actConfigByActType[entry.actType] = entry;
    }
  }
}
