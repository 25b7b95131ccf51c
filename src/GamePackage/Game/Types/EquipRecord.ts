import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { EquipType } from "../../Configs/GameDefType/EquipType";

export type EquipRecord = Records["EquipRecord"];

/** A piece that nobody owns may have no `uuid`. */
export type ShownPiece = Omit<EquipRecord, "uuid"> & { uuid?: string };

type SlotNumber = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10;

/** UI designs use these numbers in the names of their parts. */
export const EQUIP_SLOTS: readonly SlotNumber[] = Object.values(EquipType).filter(
  (slot) => typeof slot === "number",
);

export const qualityOfPiece = ({ id }: Pick<ShownPiece, "id">) => DynamicConfigData.t_Equip[id]?.quality ?? 1;

export function finestPiece<Piece extends ShownPiece>(pieces: readonly Piece[]): Piece | undefined {
  const highest = Math.max(...pieces.map(qualityOfPiece));
  return pieces.find((piece) => qualityOfPiece(piece) === highest);
}
