/*
 * Draws one place of a podium: figure, name and score of its holder, or the vacant state without a
 * row. A guild shows its icon where a player has a head.
 */
import {
  DynamicConfigData,
  displayName,
  ModelManager,
  podiumScale,
  RankType,
  showPlayer,
  showPlayerHead,
} from "#game";
import type { Part } from "#uikit";

const FIGURE_SCALE = 0.34;

/** One of the first three players or guilds. */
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
  // Number 3 selects page 2; 0, or a vacant place, selects page 0.
  if (isGuild) ui.guildIcon.setPages({ icon: Math.max(0, (row?.guildIcon ?? 0) - 1) });
  else if (row) showPlayerHead(ui.headItem, row);
  ModelManager.RankModel.setClick(ui.touch, row, type);
}
