/*
 * Makes an item row of every treasure, named after its skill. The icon name must match the file
 * that the pictures write under "Icon/item".
 */
import { BagType } from "../../../../src/GamePackage/Configs/GameDefType/BagType";
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { item } from "../../Bag/itemRows";
import { treasures } from "../treasures";

export default treasures.map(({ item: code, skill, quality }) =>
  item(code, skill.name, quality, "treasure", skill.says ?? "", {
    icon: `treasure${code}`,
    type: ItemType.Colletion,
    category: BagType.Collection,
    isShow: 0,
  }),
);
