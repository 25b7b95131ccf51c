import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { item } from "../../Bag/items";
import { outfits } from "../looks";

export default outfits.map(({ item: code, name, color, spine }) =>
  item(code, name, color, "appearance", "使用后获得时装", { type: ItemType.Skin, icon: `head_${spine}` }),
);
