import { StringUtil } from "#core";
import {
  ActivityMap,
  ActivityType,
  MathUtil,
  ModelManager,
  RankConfiger,
  type RankType,
  showPlayerHead,
  type TabArgs,
} from "#game";
import type { Part } from "#uikit";
import type { Activity } from "../Activity/activityInfo";
import type { RankRow } from "../Rank/RankModel";

/** The fishing contest's window gets only the type. */
export interface RaceArgs extends TabArgs {
  actData?: Activity;
  activityType?: ActivityType;
}

export const activityTypeOf = ({ actData, activityType = ActivityType.SummonRank }: RaceArgs): ActivityType =>
  actData?.type ?? activityType;

/** The fishing contest's window can also be opened between two contests. */
export const isBetweenRaces = (type: ActivityType) =>
  type === ActivityType.FishGameRank && !ModelManager.ActivityModel.getActityByType(type);

export const boardOf = (type: ActivityType) => {
  const rankType = ActivityMap.actRankType[type];
  const board = rankType && RankConfiger.getGroupByType(rankType)?.[0];
  if (!board) throw new Error(`t_rank has no row for the ranking of activity type ${type}`);
  return board;
};

/** With its unit. */
export const scoreText = (type: ActivityType, value: number) =>
  StringUtil.format(boardOf(type).attrShow, MathUtil.toShortBigStr(value));

/** Where players earn points for the race. */
export function entranceOf(type: ActivityType) {
  const race = ModelManager.ActivityModel.getActityByType(type);
  const { windowId, verb } = race ? race.showContent : {};
  return typeof windowId === "number" && typeof verb === "string" ? { windowId, verb } : undefined;
}

interface Portrait {
  ui: { guildIcon: Part<"UIPublic/Emblem">; headItem?: Part<"UIPublic/PlayerCell"> };
  setPages(pages: { iconType: "player" | "guild" }): void;
}

export function drawPortrait(place: Portrait, board: RankType, row: RankRow) {
  const isGuild = RankConfiger.isOfGuilds(board);
  place.setPages({ iconType: isGuild ? "guild" : "player" });
  if (isGuild) place.ui.guildIcon.setPages({ icon: Math.max(0, (row.guildIcon ?? 0) - 1) });
  else if (place.ui.headItem) showPlayerHead(place.ui.headItem, row);
}
