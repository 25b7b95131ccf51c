/*
 * Answers what the race windows need to know about an activity type: its ranking board, how scores
 * read, where points are earned and what prevents that. `activityTypeOf` turns a window's args
 * into the type that the other functions take. `obstacleOf` and `isComplete` build on
 * `entranceOf`, which reads the current activity, so their answers can change when a race starts
 * or ends.
 */
import { StringUtil } from "#core";
import {
  ActivityMap,
  ActivityType,
  DynamicConfigData,
  MathUtil,
  ModelManager,
  ModuleId,
  ModuleUtil,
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

/**
 * The activity's own type wins over `activityType`; with neither, `SummonRank` is used.
 */
export const activityTypeOf = ({ actData, activityType = ActivityType.SummonRank }: RaceArgs): ActivityType =>
  actData?.type ?? activityType;

/** The fishing contest's window can also be opened between two contests. */
export const isBetweenRaces = (type: ActivityType) =>
  type === ActivityType.FishGameRank && !ModelManager.ActivityModel.getActityByType(type);

/**
 * Takes the first row of the ranking's group. A missing row throws, so callers can use the result
 * without a check and a gap in the tables shows up at once.
 */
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
  // `showContent` may hold other kinds of values under these names, so both are checked. If either
  // is missing or no race is running, the result is undefined.
  const race = ModelManager.ActivityModel.getActityByType(type);
  const { windowId, verb } = race ? race.showContent : {};
  return typeof windowId === "number" && typeof verb === "string" ? { windowId, verb } : undefined;
}

/** Whether nothing is left to reach in the module where players earn points, by its id. */
const completions: Partial<Record<number, () => boolean>> = {
  // These are functions so that the models are read at the moment of asking, not when the module
  // loads.
  [ModuleId.mainWindow.id]: () => ModelManager.ChapterModel.hasWonAll,
  [ModuleId.Mount.id]: () => ModelManager.MountModel.isAtLastLevel,
  [ModuleId.HiddenWeapons.id]: () => ModelManager.HiddenWeaponsModel.isAtLastLevel,
  [ModuleId.EquipGem.id]: () => ModelManager.EquipGemModel.isAtLastLevel,
};

/**
 * A race without an entrance, or with a module not listed above, counts as not complete.
 */
export const isComplete = (type: ActivityType) => !!completions[entranceOf(type)?.windowId ?? 0]?.();

/** Why the player can't earn points, if so. */
export function obstacleOf(type: ActivityType) {
  const { Desc, t_module } = DynamicConfigData;
  // The first reason that applies is returned: a resting contest, then a module that isn't open
  // yet, then one with nothing left to reach. Undefined means that the player can earn points.
  if (isBetweenRaces(type)) return Desc.Fish_Desc18;
  const { windowId = 0 } = entranceOf(type) ?? {};
  const missing = ModuleUtil.getModuleOpenTips(windowId);
  if (missing) return missing + Desc.moduleOpen_tips0 + t_module[windowId].name;
  return isComplete(type) ? Desc.race_complete : undefined;
}

interface Portrait {
  ui: { guildIcon: Part<"UIPublic/Emblem">; headItem?: Part<"UIPublic/PlayerCell"> };
  setPages(pages: { iconType: "player" | "guild" }): void;
}

export function drawPortrait(place: Portrait, board: RankType, row: RankRow) {
  const isGuild = RankConfiger.isOfGuilds(board);
  place.setPages({ iconType: isGuild ? "guild" : "player" });
  // Guild icons are numbered from 1 and the pages from 0, so icon 3 shows page 2. A missing icon
  // would give -1 and is raised to 0.
  if (isGuild) place.ui.guildIcon.setPages({ icon: Math.max(0, (row.guildIcon ?? 0) - 1) });
  else if (place.ui.headItem) showPlayerHead(place.ui.headItem, row);
}
