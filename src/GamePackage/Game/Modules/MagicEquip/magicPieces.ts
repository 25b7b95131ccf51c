/*
 * Small functions that read a piece's item data and its configuration row, so that the model and
 * the windows share one way of sorting, counting and checking pieces. They keep no state.
 */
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
/**
 * Text that isn't a number counts as stage 0, which keeps NaN out of the sorting.
 */
export const pieceStage = ({ itemData }: GodEquipHole) => Number(itemData.getItemInfo().effectStr) || 0;
export const pieceValues = ({ itemData }: GodEquipHole) => itemData.getItemSPecialData() ?? {};
export const pieceRow = (piece: GodEquipHole): Tables["t_GodEquip"] | undefined =>
  DynamicConfigData.t_GodEquip[pieceCode(piece)];

export const slotName = (slot: MagicEquipType) => textOf(`GodEquip_${MagicEquipType[slot]}`);

/**
 * Higher stage first, then higher quality, then fewer stars. A piece of stage 4 precedes one of
 * stage 3 whatever their qualities.
 */
export const bySlotOrder = (a: GodEquipHole, b: GodEquipHole) =>
  pieceStage(b) - pieceStage(a) ||
  pieceQuality(b) - pieceQuality(a) ||
  (pieceRow(a)?.stars ?? 0) - (pieceRow(b)?.stars ?? 0);

/**
 * If `piece` itself is in `pieces`, it is counted too.
 */
export const countLike = (piece: GodEquipHole, pieces: readonly GodEquipHole[]) =>
  pieces.filter((other) => pieceCode(other) === pieceCode(piece)).length;

export function pieceSkill(piece: GodEquipHole): Tables["t_skill"] | undefined {
  return DynamicConfigData.t_skill[pieceRow(piece)?.skillIds[0] ?? 0];
}

export const mayWear = (piece: GodEquipHole) => !unmetRequirementText(pieceRow(piece)?.condition);

/**
 * Requirements of the piece that `nextId` leads to, not of this one. The red dot for advancing
 * needs an empty result.
 */
export const lackForNext = (piece: GodEquipHole) =>
  unmetRequirementText(DynamicConfigData.t_GodEquip[pieceRow(piece)?.nextId ?? 0]?.condition);

/** Those that the player meets are green. */
export const conditionsOf = (piece: GodEquipHole) =>
  requirementsText(pieceRow(piece)?.condition, { color: ColorUtil.textColorStr.green });
