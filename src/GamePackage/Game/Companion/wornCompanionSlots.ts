// Small slots beside the equipment, on the home screen and in other players' profiles.

import type { Part } from "#uikit";
import { PathConfiger } from "../ConfigReaders/PathConfiger";
import { BindManager } from "../FMVC/Core/BindManager";
import { showFigure } from "../UI/effectsAndFigures";

/** A treasure or spirit, shown by its icon. */
export interface WornItem {
  itemId: number;
  /** Instead of the one for its quality. */
  frame?: string;
}

/**
 * A companion shown as an animated figure; `folder` and `model` together make the path. Without a
 * `model` no path is passed on, but the slot still counts as filled.
 */
export interface WornFigure {
  folder: string;
  model?: string;
  animation: string;
  frame?: string;
  /**
   * Scale, x and y, in this order; missing ones become 1, 0 and 0.
   */
  scaleAndPos: readonly number[];
}

export type FigureSlot = Part<"MainUI/CompanionFigureSlot">;

/** Numbers for `PathConfiger.getEquipItemDefIcon`. */
export const PLACEHOLDER = { treasure: 11, spirit: 12 };

/**
 * With `worn` undefined the placeholder icon appears in the frame for quality 0, and `showFigure`
 * is still called, but without a path.
 */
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
  // Set after `setData`, so that this frame is the one that stays.
  if (worn.frame) ui.itemCell.ui.frameLoader.url = worn.frame;
}

interface ModelRow {
  model?: string;
  color?: number;
}

/**
 * A row without a colour gets the empty frame, quality 0.
 */
export const mountFigure = ({ model, color }: ModelRow, animation = "stand"): WornFigure => ({
  folder: "Spine/mount",
  model,
  animation,
  scaleAndPos: [0.24, -6, -50],
  frame: PathConfiger.getEquipItemFrame(color ?? 0),
});

/**
 * Colour 0 or none leaves `frame` undefined, for which `showFigureInSlot` uses the empty frame.
 */
export const weaponFigure = ({ model, color }: ModelRow): WornFigure => ({
  folder: "Spine/weapon",
  model,
  animation: "animation",
  scaleAndPos: [0.52, 0, -4],
  frame: color ? PathConfiger.getItemFrame(color) : undefined,
});

/**
 * The spread must come first, because the fields after it replace the weapon's folder, animation
 * and position.
 */
export const backFigure = (row: ModelRow, scaleAndPos: readonly number[]): WornFigure => ({
  ...weaponFigure(row),
  folder: "Spine/back",
  animation: "stand",
  scaleAndPos,
});
