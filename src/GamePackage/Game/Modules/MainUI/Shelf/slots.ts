// The small places beside the worn pieces, on the player's shelf and in another player's panel.
import { BindManager, PathConfiger, showFigure } from "#game";
import type { Part } from "#uikit";
import type { WornFigure, WornItem } from "./companions";

export type FigureSlot = Part<"MainUI/CompanionFigureSlot">;

/** The numbers of the placeholders of treasure and spirit, after those of the ten slots. */
export const PLACEHOLDER = { treasure: 11, spirit: 12 };

export function showCompanion({ ui }: FigureSlot, worn: WornFigure | undefined) {
  ui.icon.visible = !worn;
  ui.frameLoader.url = worn?.frame ?? PathConfiger.getEquipItemFrame(0);
  const [scale = 1, x = 0, y = 0] = worn?.scaleAndPos ?? [];
  showFigure(
    ui.effectLoader,
    worn?.model && `${worn.folder}/${worn.model}`,
    scale,
    worn?.animation,
  )?.setPosition(x, y);
}

export function showItem({ ui }: Part<"MainUI/CompanionItemSlot">, worn: WornItem | undefined) {
  ui.default.visible = !worn;
  ui.itemCell.visible = Boolean(worn);
  if (!worn) return;
  const cell = BindManager.bindItemCell(ui.itemCell);
  cell.setColorEffectShow(false);
  cell.setData(worn.itemId);
  cell.setNoAmount(true);
  if (worn.frame) ui.itemCell.ui.frameLoader.url = worn.frame;
}
