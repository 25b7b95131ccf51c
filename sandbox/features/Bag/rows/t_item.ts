import { BagType } from "../../../../src/GamePackage/Configs/GameDefType/BagType";
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { choiceBoxes, fragments, giftBoxes } from "../boxes";
import { item, SOURCE } from "../items";

export default [
  ...giftBoxes.map(({ code, name, color }) =>
    item(code, name, color, "gift", "打开后获得全部道具", {
      type: ItemType.GiftBox,
      category: BagType.GiftBox,
      effect: code,
      source: [SOURCE.tasks],
    }),
  ),
  ...choiceBoxes.map(({ code, name, color }) =>
    item(code, name, color, "chest", "打开后选择一个符石", {
      type: ItemType.ChoiceBox,
      category: BagType.EquipGem,
      effect: code,
      source: [SOURCE.shop],
    }),
  ),
  ...fragments.map(({ code, whole, name, color, needed }) =>
    item(code, name, color, "page", `集齐${needed}个可以合成`, {
      type: ItemType.Fragment,
      category: BagType.Fragment,
      effect: whole,
      effectStr: String(needed),
      source: [SOURCE.copies],
    }),
  ),
];
