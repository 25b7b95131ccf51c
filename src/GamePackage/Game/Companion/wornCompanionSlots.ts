// The small slots beside the equipment, on the home screen and in other players' profiles. They show companions, a
// treasure and a spirit.

import type { Part } from "#uikit";
import { PathConfiger } from "../ConfigReaders/PathConfiger";
import { BindManager } from "../FMVC/Core/BindManager";
import { showFigure } from "../UI/effectsAndFigures";

/** A worn treasure or spirit, which is shown by its item's icon. */
export interface WornItem {
  itemId: number;
  /** Picture of the frame around the worn treasure or spirit, instead of the one for its quality. */
  frame?: string;
}

/** A worn mount, hidden weapon or back decoration, which is shown as an animated figure that is scaled to the slot. */
export interface WornFigure {
  folder: string;
  model?: string;
  animation: string;
  frame?: string;
  scaleAndPos: readonly number[];
}

export type FigureSlot = Part<"MainUI/CompanionFigureSlot">;

/**
 * Numbers of the placeholder pictures for an empty treasure slot and an empty spirit slot. They follow those of the ten
 * equipment slots.
 */
export const PLACEHOLDER = { treasure: 11, spirit: 12 };

export function showFigureInSlot({ ui }: FigureSlot, worn: WornFigure | undefined) {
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

export function showItemInSlot({ ui }: Part<"MainUI/CompanionItemSlot">, worn: WornItem | undefined) {
  ui.default.visible = !worn;
  ui.itemCell.visible = Boolean(worn);
  if (!worn) return;
  const cell = BindManager.bindItemCell(ui.itemCell);
  cell.setColorEffectShow(false);
  cell.setData(worn.itemId);
  cell.setNoAmount(true);
  if (worn.frame) ui.itemCell.ui.frameLoader.url = worn.frame;
}

interface ModelRow {
  model?: string;
  color?: number;
}

export const mountFigure = ({ model, color }: ModelRow, animation = "stand"): WornFigure => ({
  folder: "Spine/mount",
  model,
  animation,
  scaleAndPos: [0.24, -6, -50],
  frame: PathConfiger.getEquipItemFrame(color ?? 0),
});

export const weaponFigure = ({ model, color }: ModelRow): WornFigure => ({
  folder: "Spine/weapon",
  model,
  animation: "animation",
  scaleAndPos: [0.52, 0, -4],
  frame: color ? PathConfiger.getItemFrame(color) : undefined,
});

export const backFigure = (row: ModelRow, scaleAndPos: readonly number[]): WornFigure => ({
  ...weaponFigure(row),
  folder: "Spine/back",
  animation: "stand",
  scaleAndPos,
});
