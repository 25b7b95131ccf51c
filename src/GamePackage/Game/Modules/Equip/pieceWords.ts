// How a piece is named, listed and lit.
import { StringUtil } from "#core";
import {
  AttrbuteConfiger,
  BindManager,
  ColorUtil,
  DynamicConfigData,
  ModelManager,
  qualityOfPiece,
  type ShownPiece,
  textOf,
} from "#game";
import type { Part } from "#uikit";

/** So many attributes of each kind have a place. */
const SHOWN = { baseAttr: 4, specialAttr: 2 };

export const careerTypeOf = (careerId = ModelManager.PlayerModel.getCareerId()) =>
  DynamicConfigData.t_Career[careerId]?.type ?? 0;

/** A weapon has a name for each career line. */
export function nameOfPiece({ id }: ShownPiece, careerType = careerTypeOf()) {
  const row = ModelManager.EquipModel.getEquipConfigById(id);
  const names: Partial<Record<string, string>> | undefined = row?.CareerName[0];
  return names?.[`name${careerType}`] ?? row?.name ?? "";
}

export const qualityTag = (quality: number) =>
  StringUtil.format(DynamicConfigData.Desc.equip_quality_format, textOf(`equip_quality_${quality}`));

export const listedAttributes = (piece: ShownPiece, kind: keyof typeof SHOWN) =>
  AttrbuteConfiger.sort(Object.values(piece[kind] ?? {})).slice(0, SHOWN[kind]);

export const meaningOf = (attribute: number) =>
  DynamicConfigData.t_AttEnum[attribute]?.desc || AttrbuteConfiger.getAttrName(attribute);

export const alcoveOf = (shape: "tall" | "wide", quality: number) =>
  `Icon/equipAlcove/${shape}${quality}.png`;

/** Without a career it is shown for the player's own. */
export function showPieceHead({ ui }: Part<"UIPublic/PieceHead">, piece: ShownPiece, careerId?: number) {
  const quality = qualityOfPiece(piece);
  BindManager.bindEquipItemCell(ui.itemCell).setWearData(piece.id ? piece : undefined, careerId);
  ui.alcove.url = alcoveOf("wide", quality);
  ui.txt_name.text = nameOfPiece(piece, careerTypeOf(careerId));
  ui.txt_quality.text = qualityTag(quality);
  ui.txt_name.color = ui.txt_quality.color = ColorUtil.getItemColor(quality);
}
