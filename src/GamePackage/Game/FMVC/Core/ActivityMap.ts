import type { BaseModel } from "#core";
import { ActivityType } from "../../../Configs/GameDefType/ActivityType";
import { RankType } from "../../../Configs/GameDefType/RankType";
import type { LoginPopup } from "../../LiveEvents/BaseActModel";

/** Its class may serve several activities; each has its own instance. */
export type ActivityDataModel = BaseModel & {
  _initData(activity: ActivityEntry): void;
  upateActData?(push: Pushes["Activity_UpdateData"]): void;
  getLoginInfo?(): LoginPopup | null;
  updateRed?(): void;
};
type ActivityModelClass = new () => ActivityDataModel;

/** An activity is an event, or a part of one. */
export interface ActivityEntry {
  view: string;
  /** -1: the activity isn't looked up by type. */
  actType: number;
  gamePlayType?: number;
  model?: ActivityModelClass;
  /** Window that announces the activity, instead of the usual one. */
  preview?: string;
  /** Why the player can't open the activity at the moment. */
  obstacle?(): string | undefined;
  /** Set by `initConfig`. */
  moduleId?: number;
  [setting: string]: unknown;
}

/** Features register their activities here. */
export class ActivityMap {
  /** By module id. */
  static readonly actWinMap: Record<number, ActivityEntry> = {};
  static readonly actConfigByName: Record<string, ActivityEntry> = {};
  static readonly actConfigByActType: Record<number, ActivityEntry> = {};
  /** Tabbed windows that show the activities of a group, by group number. */
  static readonly ActivityFrame: Record<number, string> = { 2: "ActivityFrame1View" };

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
