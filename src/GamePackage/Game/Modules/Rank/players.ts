/** How every board shows the player of a row. */
import { AppearanceType, BindManager, iconOfLook, ModelManager, PlayerFigure } from "#game";
import { escapeMarkup, type Part } from "#uikit";
import type { RankRow } from "./RankModel";

/** Three stand side by side. */
const TITLE_SCALE = 0.76;

export const nameText = (row?: RankRow) => escapeMarkup(row?.name ?? "");

/** The head that a player has chosen, unless a look replaces it. */
export function drawHead(
  cell: Part<"UIPublic/PlayerCell">,
  { head, miniPlayer }: Pick<RankRow, "head" | "miniPlayer">,
) {
  const portrait = BindManager.bindPlayerCell(cell);
  portrait.setAppearanceData(miniPlayer?.useAppearance);
  if (!iconOfLook(miniPlayer?.useAppearance, AppearanceType.HairColor)) portrait.setHead(head);
}

/** A head that opens its player's panel. */
export function showHead(cell: Part<"UIPublic/PlayerCell">, row: RankRow) {
  drawHead(cell, row);
  ModelManager.RankModel.setClick(cell, row);
}

/** The whole figure of a row's player; hidden without one. Below 0 the scale makes it look left. */
export function showPlayer(holder: Part<"UIPublic/RoleModelItem">, row: RankRow | undefined, scale: number) {
  const skeleton = row && PlayerFigure.getSpineName(row);
  holder.visible = !!skeleton;
  if (!row || !skeleton) return;
  const figure = BindManager.bindRoleModelItem(holder);
  figure.setData(skeleton, row.mount, row.hiddenWeapon, row.miniPlayer, true);
  // A rider is half as high again.
  figure.setScale(row.mount ? (2 / 3) * scale : scale);
  figure.setStageLevel(row.stage);
  figure.showAppearanceTitle();
  for (const part of [holder.ui.designation, holder.ui.txt_designation])
    part.setScale(TITLE_SCALE, TITLE_SCALE);
}
