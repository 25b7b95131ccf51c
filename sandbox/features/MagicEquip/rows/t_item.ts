import { BagType } from "../../../../src/GamePackage/Configs/GameDefType/BagType";
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { item, SOURCE } from "../../Bag/items";
import { CASKET, DUST, magicPieces } from "../pieces";

export default [
  item(CASKET, "仙器匣", 5, "treasure", "匣中藏有一件仙器", { source: [SOURCE.summon, SOURCE.shop] }),
  item(DUST, "淬灵砂", 4, "amethyst", "用于强化仙器", { source: [SOURCE.copies] }),
  ...magicPieces.map(({ code, slot, stage, quality, name, icon }) =>
    item(code, name, quality, icon, "有灵性的仙家兵器", {
      type: ItemType.GodEquip,
      category: BagType.GodEquip,
      effect: slot,
      effectStr: String(stage),
      source: [SOURCE.summon],
    }),
  ),
];
