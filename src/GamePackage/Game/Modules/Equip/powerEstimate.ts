/*
 * Applies the formulas of piecePower to the current player, whose attributes are read from the
 * models at the time of the call.
 */
import { DynamicConfigData, ModelManager } from "#game";
import { type PieceValues, powerGain, powersOf, type Wearer } from "./piecePower";

const player = (level = ModelManager.PlayerModel.level): Wearer => ({
  level,
  attribute: (id) => Number(ModelManager.PlayerRoleModel.getAttrValue(id)),
  attributeTable: DynamicConfigData.t_AttEnum,
});

/** See `powersOf`. */
export function estimatePower(piece: PieceValues, isSlotTaken: boolean, level?: number) {
  // Each total is rounded before subtracting, so 10.6 and 9.9 give 10 - 9 = 1, although the exact
  // gain is 0.7.
  const { worn, bare } = powersOf(piece, isSlotTaken, player(level));
  return Math.floor(worn) - Math.floor(bare);
}

export const exactPower = (piece: PieceValues, level?: number) => powerGain(piece, true, player(level));
