/*
 * Turns equipment data into what the player sees: names, quality labels, attribute lists,
 * descriptions and background paths. The small functions look up or format a single thing, and the
 * ones that take an interface part combine them to fill it. Names depend on the career type, which
 * is the player's own unless the caller gives another.
 */
import { StringUtil } from "#core";
import {
  type AppearanceType,
  AttrbuteConfiger,
  BindManager,
  ColorUtil,
  DynamicConfigData,
  ModelManager,
  PathConfiger,
  qualityOfPiece,
  type ShownPiece,
  textOf,
} from "#game";
import type { Part } from "#uikit";
import type { PieceValues } from "./piecePower";

/** Attributes that fit on an equipment card. */
const SHOWN = { baseAttr: 4, specialAttr: 2 };

/**
 * The default is evaluated at each call, so it follows the player's present career. A career
 * without a table row gives type 0.
 */
export const careerTypeOf = (careerId = ModelManager.PlayerModel.getCareerId()) =>
  DynamicConfigData.t_Career[careerId]?.type ?? 0;

/** Weapons have a different name for each type of career. */
export function nameOfPiece({ id }: ShownPiece, careerType = careerTypeOf()) {
  // For career type 2, name2 of the first CareerName entry is tried first, then the row's plain
  // name, then an empty string if there is no row.
  const row = ModelManager.EquipModel.getEquipConfigById(id);
  const names: Partial<Record<string, string>> | undefined = row?.CareerName[0];
  return names?.[`name${careerType}`] ?? row?.name ?? "";
}

export const qualityTag = (quality: number) =>
  StringUtil.format(DynamicConfigData.Desc.equip_quality_format, textOf(`equip_quality_${quality}`));

/**
 * Sorting comes before the cut, so the attributes left out are the last in sort order. An
 * undefined maxCount, as showStats may pass, falls back to the number in SHOWN.
 */
export const listedAttributes = (piece: PieceValues, kind: keyof typeof SHOWN, maxCount = SHOWN[kind]) =>
  AttrbuteConfiger.sort(Object.values(piece[kind] ?? {})).slice(0, maxCount);

/**
 * With || an empty description falls back to the name as well, which ?? wouldn't do.
 */
export const attributeDescription = (attribute: number) =>
  DynamicConfigData.t_AttEnum[attribute]?.desc || AttrbuteConfiger.getAttrName(attribute);

export function showSpecialLine({ ui }: Part<"ItemTips/SpecialLine">, { id, value }: Records["PieceAttr"]) {
  ui.icon.url = PathConfiger.getAttrIcon(id);
  ui.exName.text = AttrbuteConfiger.getAttrName(id);
  ui.exDesc.text = attributeDescription(id);
  ui.exValue.text = AttrbuteConfiger.getAttrShowStr2(id, value);
}

export function showAppearanceInUse(button: Part<"ItemTips/EmbellishButton">, kind: AppearanceType) {
  const hasAppearance = Boolean(ModelManager.PlayerModel.useAppearance[kind]?.useId);
  button.text = DynamicConfigData.Desc[hasAppearance ? "Adorn_Tips2" : "Adorn_Tips1"];
  button.setPages({ hasAdorn: hasAppearance ? "yes" : "no" });
}

export const pieceBackground = (shape: "tall" | "wide", quality: number) =>
  `Icon/equipAlcove/${shape}${quality}.png`;

/** Without `careerId` the name is the one for the player's own career. */
export function showPieceHead(
  { ui }: Pick<Part<"UIPublic/PieceHead" | "EquipGem/SocketedPiece">, "ui">,
  piece: ShownPiece,
  careerId?: number,
) {
  // A piece whose id is 0 still gets a quality and name here, but its item cell is given undefined
  // instead of the piece.
  const quality = qualityOfPiece(piece);
  BindManager.bindEquipItemCell(ui.itemCell).setWearData(piece.id ? piece : undefined, careerId);
  if ("alcove" in ui) ui.alcove.url = pieceBackground("wide", quality);
  ui.txt_name.text = nameOfPiece(piece, careerTypeOf(careerId));
  ui.txt_quality.text = qualityTag(quality);
  ui.txt_name.color = ui.txt_quality.color = ColorUtil.getItemColor(quality);
}
