// The small places beside the worn pieces, on the player's shelf and in another player's panel.
import type { SpineObj } from "#core";
import { BindManager, PathConfiger, SpineUtil } from "#game";
import type { Part } from "#uikit";
import type { WornFigure, WornItem } from "./companions";

export type FigureSlot = Part<"MainUI/CompanionFigureSlot">;

/** The numbers of the placeholders of treasure and spirit, after those of the ten slots. */
export const PLACEHOLDER = { treasure: 11, spirit: 12 };

const figures = new WeakMap<FigureSlot, SpineObj>();

/** The skeleton stays for as long as its model does. */
export function showFigure(slot: FigureSlot, worn: WornFigure | undefined) {
  slot.ui.icon.visible = !worn;
  slot.ui.frameLoader.url = worn?.frame ?? PathConfiger.getEquipItemFrame(0);
  if (!worn || figures.get(slot)?.getSpinePath() !== `${worn.folder}/${worn.model}`) {
    figures.get(slot)?.destroy();
    figures.delete(slot);
  }
  if (!worn?.model) return;
  const [scale, x, y] = worn.scaleAndPos;
  const figure =
    figures.get(slot) ??
    SpineUtil.createSpineObj(slot.ui.effectLoader, { x, y }, false, worn.folder, worn.model);
  figure.setScale(scale);
  figure.setAnimation(0, worn.animation, true);
  figures.set(slot, figure);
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
