import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { GameResType } from "../../Configs/GameDefType/GameResType";
import { ItemType } from "../../Configs/GameDefType/ItemType";
import { ItemBase } from "./ItemBase";

/**
 * A piece of magic equipment with its slot: the worn piece, or one that could be worn there. The optional fields are
 * only set for the worn one.
 */
export interface GodEquipHole {
  /** A `MagicEquipType`. */
  type: number;
  /** Level of the slot, which is kept when the piece is replaced. */
  strengthenLv?: number;
  /** Id in the bag of worn pieces. */
  wearItemId?: number;
  itemData: ItemBase;
}

/** For a piece that isn't worn. */
export const holeOf = (itemData: ItemBase): GodEquipHole => ({ type: itemData.geteEfect() ?? 0, itemData });

/** Without random attributes. */
export function magicPieceOf({ code }: { code: number }) {
  if (DynamicConfigData.t_item[code]?.type !== ItemType.GodEquip) return undefined;
  return holeOf(new ItemBase({ data: { type: GameResType.Item, code, amount: 1 } }));
}
