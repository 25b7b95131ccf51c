import { BagType } from "../../../../src/GamePackage/Configs/GameDefType/BagType";
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { item, SOURCE } from "../../Bag/items";
import { magicPieces } from "../pieces";

export default [
  ...magicPieces.map(({ code, slot, stage, quality, name, icon }) =>
    item(code, name, quality, icon, "有灵性的仙家兵器", {
      type: ItemType.GodEquip,
      category: BagType.GodEquip,
      effect: slot,
      effectStr: String(stage),
      source: [SOURCE.magicSummon],
    }),
  ),
];
