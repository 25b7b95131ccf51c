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

/**
 * Arguments of a race's window and pages. Most callers pass the race's activity record (`actData`), the
 * fishing place only its type.
 */
export interface RaceArgs extends TabArgs {
  actData?: Activity;
  activityType?: ActivityType;
}

export const activityTypeOf = ({ actData, activityType = ActivityType.SummonRank }: RaceArgs): ActivityType =>
  actData?.type ?? activityType;

/**
 * Whether this activity type is the fishing contest, and no fishing contest is running. Its window can also be opened
 * between two contests.
 */
export const isBetweenRaces = (type: ActivityType) =>
  type === ActivityType.FishGameRank && !ModelManager.ActivityModel.getActityByType(type);

/** Returns the row in `t_rank` with the settings of a race's ranking. */
export const boardOf = (type: ActivityType) => {
  const rankType = ActivityMap.actRankType[type];
  const board = rankType && RankConfiger.getGroupByType(rankType)?.[0];
  if (!board) throw new Error(`t_rank has no row for the ranking of activity type ${type}`);
  return board;
};

/** Returns a score in a race as text, with its unit. */
export const scoreText = (type: ActivityType, value: number) =>
  StringUtil.format(boardOf(type).attrShow, MathUtil.toShortBigStr(value));

/** Returns the window in which the player earns points for a race, and the text of the button that opens it. */
export function entranceOf(type: ActivityType) {
  const race = ModelManager.ActivityModel.getActityByType(type);
  const { windowId, verb } = race ? race.showContent : {};
  return typeof windowId === "number" && typeof verb === "string" ? { windowId, verb } : undefined;
}

interface Portrait {
  ui: { guildIcon: Part<"UIPublic/Emblem">; headItem?: Part<"UIPublic/PlayerCell"> };
  setPages(pages: { iconType: "player" | "guild" }): void;
}

/** Shows a player's portrait or a guild's emblem. */
export function drawPortrait(place: Portrait, board: RankType, row: RankRow) {
  const isGuild = RankConfiger.isOfGuilds(board);
  place.setPages({ iconType: isGuild ? "guild" : "player" });
  if (isGuild) place.ui.guildIcon.setPages({ icon: Math.max(0, (row.guildIcon ?? 0) - 1) });
  else if (place.ui.headItem) showPlayerHead(place.ui.headItem, row);
}
