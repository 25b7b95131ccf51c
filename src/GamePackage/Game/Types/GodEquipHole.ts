import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { GameResType } from "../../Configs/GameDefType/GameResType";
import { ItemType } from "../../Configs/GameDefType/ItemType";
import { ItemBase } from "./ItemBase";

/** A piece of magic equipment with its slot: the worn piece, or one that could be worn there. */
export interface GodEquipHole {
  /** Number of the slot for this piece of magic equipment, a `MagicEquipType`. */
  type: number;
  /** Level of the slot for magic equipment, which is kept when the piece is replaced. Only set for the worn piece. */
  strengthenLv?: number;
  /** Item id of the magic equipment. Only set for the worn piece. */
  wearItemId?: number;
  itemData: ItemBase;
}

/** Converts a piece of magic equipment that isn't worn to a `GodEquipHole`, the type that describes worn pieces. */
export const holeOf = (itemData: ItemBase): GodEquipHole => ({ type: itemData.geteEfect() ?? 0, itemData });

/** Returns magic equipment with this item code, without random attributes; undefined if it is another kind of item. */
export function magicPieceOf({ code }: { code: number }) {
  if (DynamicConfigData.t_item[code]?.type !== ItemType.GodEquip) return undefined;
  return holeOf(new ItemBase({ data: { type: GameResType.Item, code, amount: 1 } }));
}
