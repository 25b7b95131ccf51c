import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { EquipType } from "../../Configs/GameDefType/EquipType";

/** One piece of equipment that the player, or somebody else, owns. */
export type EquipRecord = Records["EquipRecord"];

/** A piece that is only looked at: one that has been sold already, or that an item stands for, has no uuid. */
export type ShownPiece = Omit<EquipRecord, "uuid"> & { uuid?: string };

type SlotNumber = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10;

/** The ten slots, in their order. Designs name their places by these numbers. */
export const EQUIP_SLOTS: readonly SlotNumber[] = Object.values(EquipType).filter(
  (slot) => typeof slot === "number",
);

export const qualityOfPiece = ({ id }: Pick<ShownPiece, "id">) => DynamicConfigData.t_Equip[id]?.quality ?? 1;

/** The one of the highest quality; the first among equals. */
export function finestPiece<Piece extends ShownPiece>(pieces: readonly Piece[]): Piece | undefined {
  const highest = Math.max(...pieces.map(qualityOfPiece));
  return pieces.find((piece) => qualityOfPiece(piece) === highest);
}
