// What there is to know about a piece of magic equipment.
import {
  ColorUtil,
  DynamicConfigData,
  demandsInWords,
  type GodEquipHole,
  lackOf,
  MagicEquipType,
  textOf,
} from "#game";

export const idOf = ({ itemData }: GodEquipHole) => itemData.getItemId();
export const codeOf = ({ itemData }: GodEquipHole) => itemData.getItemCode();
export const qualityOf = ({ itemData }: GodEquipHole) => itemData.getColorId();
export const stageOf = ({ itemData }: GodEquipHole) => Number(itemData.getItemInfo().effectStr) || 0;
export const valuesOf = ({ itemData }: GodEquipHole) => itemData.getItemSPecialData() ?? {};
export const rowOf = (piece: GodEquipHole): Tables["t_GodEquip"] | undefined =>
  DynamicConfigData.t_GodEquip[codeOf(piece)];

export const slotName = (slot: MagicEquipType) => textOf(`GodEquip_${MagicEquipType[slot]}`);

/** The order of a slot's pieces: the higher stage, the higher quality, then the fewer stars. */
export const bySlotOrder = (a: GodEquipHole, b: GodEquipHole) =>
  stageOf(b) - stageOf(a) || qualityOf(b) - qualityOf(a) || (rowOf(a)?.stars ?? 0) - (rowOf(b)?.stars ?? 0);

/** How many of these pieces have the code of that one. */
export const countLike = (piece: GodEquipHole, pieces: readonly GodEquipHole[]) =>
  pieces.filter((other) => codeOf(other) === codeOf(piece)).length;

export function skillOf(piece: GodEquipHole): Tables["t_skill"] | undefined {
  return DynamicConfigData.t_skill[rowOf(piece)?.skillIds[0] ?? 0];
}

export const mayWear = (piece: GodEquipHole) => !lackOf(rowOf(piece)?.condition);

/** What the player lacks to wear the next piece of its line, in words. */
export const lackForNext = (piece: GodEquipHole) =>
  lackOf(DynamicConfigData.t_GodEquip[rowOf(piece)?.nextId ?? 0]?.condition);

/** What its wearer must have reached, in green where the player has. */
export const conditionsOf = (piece: GodEquipHole) =>
  demandsInWords(rowOf(piece)?.condition, { color: ColorUtil.textColorStr.green });
