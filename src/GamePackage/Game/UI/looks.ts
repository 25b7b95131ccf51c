// What the screens of looks have in common: the rows, and their cells.

import type { Part } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { AppearanceType } from "../../Configs/GameDefType";
import { PathConfiger } from "../ConfigReaders/PathConfiger";
import { ModelManager } from "../FMVC/Core/ModelManager";

export type Look = Tables["t_AppearanceActive"][number];

/** How a look stands wherever it is shown. */
export enum AppearanceState {
  Owned = 0,
  Worn = 1,
  Locked = 2,
}

const [CELL, WIDE_CELL] = [112, 196];

/** Kinds that are shown in a way of their own. */
const SHAPES: Partial<Record<number, "head" | "title" | "bubble">> = {
  [AppearanceType.HeadFrame]: "head",
  [AppearanceType.Title]: "title",
  [AppearanceType.Bubble]: "bubble",
};

/** In the order of their ids. */
export const appearanceRowsOf = (kind: AppearanceType): Look[] =>
  Object.values(DynamicConfigData.AppearanceActive[kind] ?? {});

export const sortedAppearanceRowsOf = (kind: AppearanceType) =>
  appearanceRowsOf(kind).toSorted((a, b) => a.sort - b.sort);

export const wornAppearanceId = (kind: AppearanceType) => ModelManager.PlayerModel.useAppearance[kind]?.useId;

/** "No look" counts as worn while no other is. */
export const noAppearanceState = (kind: AppearanceType) =>
  wornAppearanceId(kind) ? AppearanceState.Owned : AppearanceState.Worn;

export const appearanceStateOf = (kind: AppearanceType, look?: Look) =>
  look ? ModelManager.PlayerModel.GetAppearanceState(look.id, kind) : noAppearanceState(kind);

/** A weapon's look has a picture for each career. */
export const appearanceIcon = (look: Look) =>
  PathConfiger.getApperanceIcon(look.icons?.[ModelManager.PlayerModel.getCareerId()] ?? look.icon);

/** Without a look it is the cell for wearing none. */
export function showAppearanceCell(
  cell: Part<"UIPublic/LookCell">,
  look: Look | undefined,
  state: AppearanceState,
  isChosen = false,
) {
  const { frame_loader, icon_loader, txt_title, txt_bubble } = cell.ui;
  const shape = SHAPES[look?.type ?? 0] ?? "square";
  cell.setSize(shape === "title" || shape === "bubble" ? WIDE_CELL : CELL, CELL);
  cell.setPages({
    sizeCtrl: shape,
    activectrl: state,
    none: look ? "no" : "yes",
    chosen: isChosen ? "yes" : "no",
  });
  frame_loader.url = PathConfiger.getItemFrame(look?.color ?? 1);
  icon_loader.url = look ? appearanceIcon(look) : "";
  txt_title.text = txt_bubble.text = look?.name ?? "";
}

interface TitleTag {
  visible: boolean;
  ui: { titleIcon: { url: string }; txt_title: { text: string } };
}

/** The title that an item brings; 0 if it brings none. */
export const titleOfItem = (code: number) =>
  Object.values(DynamicConfigData.AppearanceActive[AppearanceType.Title]).find(
    ({ itemId }) => itemId === code,
  )?.id ?? 0;

/** The title that a reward brings besides, if it does. */
export function showTitleTag(tag: TitleTag, id = 0) {
  const look = DynamicConfigData.AppearanceActive[AppearanceType.Title][id];
  tag.visible = !!look;
  if (!look) return;
  tag.ui.titleIcon.url = PathConfiger.getApperanceIcon(look.icon);
  tag.ui.txt_title.text = look.name;
}
