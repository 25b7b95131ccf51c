import {
  type BagChangeRecord,
  type BagEvent,
  BagType,
  type ItemBase,
  ItemConfiger,
  type UpdateCode,
} from "#game";
import { globals } from "../../../../main/globals";

export type BagChange = [event: BagEvent, record: BagChangeRecord];

const events: Record<BagType, BagEvent> = {
  [BagType.Normal]: "pack_item_change",
  [BagType.Equip]: "pack_equip_change",
  [BagType.Pet]: "pack_pet_change",
  [BagType.Skill]: "pack_skill_change",
  [BagType.Collection]: "pack_collection_change",
  [BagType.OpenBox]: "pack_openBox_change",
  [BagType.EquipGem]: "pack_equipGem_change",
  [BagType.WarriorSpirit]: "pack_WarriorSpirit_change",
  [BagType.Fish]: "pack_Fish_change",
  [BagType.GodEquip]: "pack_GodEquip_change",
  [BagType.InternalDan]: "pack_InternalDan_change",
  [BagType.Fragment]: "pack_Fragment_change",
  [BagType.GiftBox]: "pack_GiftBox_change",
  [BagType.GodEquipEquiped]: "pack_GodEquipEquiped_change",
};

/** Creates the data of the bags' change events. */
export class PackUpdater {
  static itemChange(
    bagType: BagType,
    item: ItemBase,
    amountChange: number,
    updateCode?: UpdateCode,
  ): BagChange | undefined {
    const itemCode = item.getItemCode();
    if (!ItemConfiger.getInfoByCode(itemCode)) {
      console.log("item config is nil", itemCode);
      return undefined;
    }
    if (amountChange !== 0 && !globals.__IS_RELEASE__)
      console.debug(`bag ${bagType}: ${itemCode} by ${amountChange}`);
    const [type, itemId] = [item.getType(), item.getItemId()];
    return [
      events[bagType],
      { itemData: item, bagType, itemCode, type, amountChange, itemId, updateCode, extend: false },
    ];
  }
}
