/*
 * Lists the items for the arena's titles and its robe; the robe's item names the arena as its
 * source but jumps to the outfits.
 */
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { titleItems } from "../../Appearance/titleItems";
import { item, SOURCE } from "../../Bag/itemRows";
import { robe, titles } from "../titlesAndRobe";

export default [
  ...titleItems(titles, SOURCE.arena),
  item(robe.itemId, robe.name, robe.color, "appearance", "在设置的时装页解锁这套时装", {
    type: ItemType.Skin,
    icon: robe.icon,
    source: [SOURCE.arena],
    jump: SOURCE.outfits,
  }),
];
