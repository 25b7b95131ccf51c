// What there is to know about a piece of magic equipment.
import {
  ColorUtil,
  DynamicConfigData,
  type GodEquipHole,
  MagicEquipType,
  requirementsText,
  textOf,
  unmetRequirementText,
} from "#game";

export const pieceId = ({ itemData }: GodEquipHole) => itemData.getItemId();
export const pieceCode = ({ itemData }: GodEquipHole) => itemData.getItemCode();
export const pieceQuality = ({ itemData }: GodEquipHole) => itemData.getColorId();
export const pieceStage = ({ itemData }: GodEquipHole) => Number(itemData.getItemInfo().effectStr) || 0;
export const pieceValues = ({ itemData }: GodEquipHole) => itemData.getItemSPecialData() ?? {};
export const pieceRow = (piece: GodEquipHole): Tables["t_GodEquip"] | undefined =>
  DynamicConfigData.t_GodEquip[pieceCode(piece)];

export const slotName = (slot: MagicEquipType) => textOf(`GodEquip_${MagicEquipType[slot]}`);

/** The order of a slot's pieces: the higher stage, the higher quality, then the fewer stars. */
export const bySlotOrder = (a: GodEquipHole, b: GodEquipHole) =>
  pieceStage(b) - pieceStage(a) ||
  pieceQuality(b) - pieceQuality(a) ||
  (pieceRow(a)?.stars ?? 0) - (pieceRow(b)?.stars ?? 0);

/** How many of these pieces have the code of that one. */
export const countLike = (piece: GodEquipHole, pieces: readonly GodEquipHole[]) =>
  pieces.filter((other) => pieceCode(other) === pieceCode(piece)).length;

export function pieceSkill(piece: GodEquipHole): Tables["t_skill"] | undefined {
  return DynamicConfigData.t_skill[pieceRow(piece)?.skillIds[0] ?? 0];
}

export const mayWear = (piece: GodEquipHole) => !unmetRequirementText(pieceRow(piece)?.condition);

/** What the player lacks to wear the next piece of its line, in words. */
export const lackForNext = (piece: GodEquipHole) =>
  unmetRequirementText(DynamicConfigData.t_GodEquip[pieceRow(piece)?.nextId ?? 0]?.condition);

/** What its wearer must have reached, in green where the player has. */
export const conditionsOf = (piece: GodEquipHole) =>
  requirementsText(pieceRow(piece)?.condition, { color: ColorUtil.textColorStr.green });
