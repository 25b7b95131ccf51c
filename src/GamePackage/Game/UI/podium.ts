import type { Part } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { RankType } from "../../Configs/GameDefType";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { displayName, showPlayer, showPlayerHead } from "./players";

/** Ranks of the players on the podium of a leaderboard. */
export const PODIUM = [1, 2, 3] as const;
export type PodiumPlace = (typeof PODIUM)[number];

interface Ranked {
  ui: { rankIcon: { url: string } };
  setPages(pages: { rankCtrl: PodiumPlace | "other" }): void;
}

/** Whether a rank in a leaderboard has a medal: the first three do. */
export const hasMedal = (rank: number) => rank > 0 && rank <= PODIUM.length;

/** Shows the medal of a rank in a leaderboard, if it has one. */
export function showMedal(row: Ranked, rank: number) {
  const medal = PODIUM.find((each) => each === rank);
  row.setPages({ rankCtrl: medal ?? "other" });
  if (medal) row.ui.rankIcon.url = `UI/Rank/Rank_img_${medal}.png`;
}

const FIGURE_SCALE = 0.34;
/** Scale of a standing player relative to a rider, so that their heads have the same size. */
const ON_FOOT = 0.75;

/** Returns the scale for a ranked player's figure on a podium: `scale` for riders, less for players on foot. */
export const podiumScale = (row: Records["RankRow"] | undefined, scale: number) =>
  row?.mount ? scale : ON_FOOT * scale;

/** Shows one of the first three players with their score. Without a row the place is shown as vacant. */
export function showWinner(
  winner: Part<"UIPublic/Winner">,
  type: RankType,
  row: Records["RankRow"] | undefined,
  score = "",
) {
  const { ui } = winner;
  winner.setPages({ state: row ? "taken" : "vacant" });
  ui.txt_name.text = row ? displayName(row) : DynamicConfigData.Desc.Rank_txt5;
  ui.txt_attr.text = score;
  showPlayer(ui.roleModel, row, podiumScale(row, FIGURE_SCALE));
  const isGuild = type === RankType.GuildCombat;
  winner.setPages({ iconType: isGuild ? "guild" : "player" });
  if (isGuild) ui.guildIcon.setPages({ icon: Math.max(0, (row?.guildIcon ?? 0) - 1) });
  else if (row) showPlayerHead(ui.headItem, row);
  ModelManager.RankModel.setClick(ui.touch, row, type);
}
