// What the screens of looks have in common: the rows, their cells, and putting one on.
import { AppearanceType, DynamicConfigData, ModelManager, PathConfiger, RollTips } from "#game";
import { RPCReq } from "#net";
import type { Part } from "#uikit";
import { LookState } from "../Player/PlayerLooks";

export type Look = Tables["t_AppearanceActive"][number];

const [CELL, WIDE_CELL] = [112, 196];

/** Kinds that are shown in a way of their own. */
const SHAPES: Partial<Record<number, "head" | "title" | "bubble">> = {
  [AppearanceType.HeadFrame]: "head",
  [AppearanceType.Title]: "title",
  [AppearanceType.Bubble]: "bubble",
};

/** In the order of their ids. */
export const looksOf = (kind: AppearanceType): Look[] =>
  Object.values(DynamicConfigData.AppearanceActive[kind] ?? {});

export const sortedLooksOf = (kind: AppearanceType) => looksOf(kind).toSorted((a, b) => a.sort - b.sort);

export const wornIdOf = (kind: AppearanceType) => ModelManager.PlayerModel.useAppearance[kind]?.useId;

/** "No look" counts as worn while no other is. */
export const stateOfNone = (kind: AppearanceType) => (wornIdOf(kind) ? LookState.Owned : LookState.Worn);

/** A weapon's look has a picture for each career. */
export const iconOf = (look: Look) =>
  PathConfiger.getApperanceIcon(look.icons?.[ModelManager.PlayerModel.getCareerId()] ?? look.icon);

/** Without a look it is the cell for wearing none. */
export function drawLook(
  cell: Part<"UIPublic/LookCell">,
  look: Look | undefined,
  state: LookState,
  isChosen = false,
) {
  const { frame_loader, icon_loader, txt_title, txt_bubble } = cell.ui;
  const shape = SHAPES[look?.type ?? 0] ?? "square";
  cell.setSize(shape === "title" || shape === "bubble" ? WIDE_CELL : CELL, CELL);
  cell.turn({
    sizeCtrl: shape,
    activectrl: state,
    none: look ? "no" : "yes",
    chosen: isChosen ? "yes" : "no",
  });
  frame_loader.url = PathConfiger.getItemFrame(look?.color ?? 1);
  icon_loader.url = look ? iconOf(look) : "";
  txt_title.text = txt_bubble.text = look?.name ?? "";
}

/** Without an id, what is worn of the kind is taken off. The server's push changes the state. */
export function changeLook(appearanceType: AppearanceType, appearanceId: number | undefined, toast: string) {
  RPCReq.send("Appearance_ChangeAppearance", { appearanceType, appearanceId }, () => RollTips.show(toast));
}
