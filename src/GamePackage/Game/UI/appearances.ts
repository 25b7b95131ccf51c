// Players can wear appearances, such as outfits and titles.

import type { Part } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { AppearanceType } from "../../Configs/GameDefType";
import { PathConfiger } from "../ConfigReaders/PathConfiger";
import { ModelManager } from "../FMVC/Core/ModelManager";

/**
 * One row of the table, which is grouped by kind and then by id.
 */
export type AppearanceRow = Tables["t_AppearanceActive"][number];

/**
 * showAppearanceCell passes these numbers on as the page of activectrl, so they have to agree with
 * the cell's pages.
 */
export enum AppearanceState {
  Owned = 0,
  Worn = 1,
  Locked = 2,
}

/**
 * Both are widths, while the height is CELL for each shape: titles and bubbles are 196 by 112, the
 * others 112 by 112.
 */
const [CELL, WIDE_CELL] = [112, 196];

/**
 * A kind that isn't listed here gets a square cell.
 */
const CELL_SHAPES: Partial<Record<number, "head" | "title" | "bubble">> = {
  [AppearanceType.HeadFrame]: "head",
  [AppearanceType.Title]: "title",
  [AppearanceType.Bubble]: "bubble",
};

/** Ordered by id. */
export const appearanceRowsOf = (kind: AppearanceType): AppearanceRow[] =>
  Object.values(DynamicConfigData.AppearanceActive[kind] ?? {});

/**
 * The sort is stable, so rows with an equal sort value stay in order of id.
 */
export const sortedAppearanceRowsOf = (kind: AppearanceType) =>
  appearanceRowsOf(kind).toSorted((a, b) => a.sort - b.sort);

/**
 * Undefined if the player has no entry for this kind.
 */
export const wornAppearanceId = (kind: AppearanceType) => ModelManager.PlayerModel.useAppearance[kind]?.useId;

/**
 * State of the cell for wearing nothing. It counts as worn while no appearance of the kind is, and
 * otherwise as owned, so it is never locked.
 */
export const noAppearanceState = (kind: AppearanceType) =>
  wornAppearanceId(kind) ? AppearanceState.Owned : AppearanceState.Worn;

/**
 * Without a row this is the state of the cell that takes the appearance off.
 */
export const appearanceStateOf = (kind: AppearanceType, row?: AppearanceRow) =>
  row ? ModelManager.PlayerModel.GetAppearanceState(row.id, kind) : noAppearanceState(kind);

/** Weapon appearances have one for each career. */
export const appearanceIcon = (row: AppearanceRow) =>
  PathConfiger.getApperanceIcon(row.icons?.[ModelManager.PlayerModel.getCareerId()] ?? row.icon);

/** Without `row` it is the cell that takes the worn appearance off. */
export function showAppearanceCell(
  cell: Part<"UIPublic/LookCell">,
  row: AppearanceRow | undefined,
  state: AppearanceState,
  isChosen = false,
) {
  const { frame_loader, icon_loader, txt_title, txt_bubble } = cell.ui;
  const shape = CELL_SHAPES[row?.type ?? 0] ?? "square";
  cell.setSize(shape === "title" || shape === "bubble" ? WIDE_CELL : CELL, CELL);
  cell.setPages({
    sizeCtrl: shape,
    activectrl: state,
    none: row ? "no" : "yes",
    chosen: isChosen ? "yes" : "no",
  });
  frame_loader.url = PathConfiger.getItemFrame(row?.color ?? 1);
  // Emptied without a row, as the name is below, so that a cell filled earlier doesn't keep its
  // old content.
  icon_loader.url = row ? appearanceIcon(row) : "";
  txt_title.text = txt_bubble.text = row?.name ?? "";
}

/**
 * Describes only what showTitleTag touches, so different parts with these two elements can be
 * passed.
 */
interface TitleTag {
  visible: boolean;
  ui: { titleIcon: { url: string }; txt_title: { text: string } };
}

/** 0 if the item gives no title. */
export const titleOfItem = (code: number) =>
  Object.values(DynamicConfigData.AppearanceActive[AppearanceType.Title]).find(
    ({ itemId }) => itemId === code,
  )?.id ?? 0;

/**
 * An id without a row hides the tag and leaves its old icon and text in place. The default 0
 * matches what titleOfItem returns for an item without a title.
 */
export function showTitleTag(tag: TitleTag, id = 0) {
  const row = DynamicConfigData.AppearanceActive[AppearanceType.Title][id];
  tag.visible = !!row;
  if (!row) return;
  tag.ui.titleIcon.url = PathConfiger.getApperanceIcon(row.icon);
  tag.ui.txt_title.text = row.name;
}
