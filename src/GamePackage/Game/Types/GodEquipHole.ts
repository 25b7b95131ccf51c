import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { GameResType } from "../../Configs/GameDefType/GameResType";
import { ItemType } from "../../Configs/GameDefType/ItemType";
import { ItemBase } from "./ItemBase";

/** A piece of magic equipment in its slot: the worn one, or one that might be. */
export interface GodEquipHole {
  /** The slot, a `MagicEquipType`. */
  type: number;
  /** The slot's level, which stays when the piece is replaced. Only the worn piece has it. */
  strengthenLv?: number;
  /** Only the worn piece has it. */
  wearItemId?: number;
  itemData: ItemBase;
}

/** A piece that isn't worn, as if it were in its slot. */
export const holeOf = (itemData: ItemBase): GodEquipHole => ({ type: itemData.geteEfect() ?? 0, itemData });

/** A piece of a code, with nothing rolled for it; none if the code is that of something else. */
export function magicPieceOf({ code }: { code: number }) {
  if (DynamicConfigData.t_item[code]?.type !== ItemType.GodEquip) return undefined;
  return holeOf(new ItemBase({ data: { type: GameResType.Item, code, amount: 1 } }));
}
