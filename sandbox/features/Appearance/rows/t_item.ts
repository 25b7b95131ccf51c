import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { item, SOURCE } from "../../Bag/items";
import { ornaments, outfits } from "../looks";

const ways = { source: [SOURCE.mainTasks], jump: SOURCE.settings };

export default [
  ...outfits.map(({ item: code, name, color, spine }) =>
    item(code, name, color, "appearance", "在设置的时装页解锁或升级这套时装", {
      type: ItemType.Skin,
      icon: `head_${spine}`,
      ...ways,
    }),
  ),
  ...ornaments.flatMap(({ itemId, name, noun, color, icon }) =>
    itemId
      ? [
          item(itemId, `${noun}·${name}`, color, "appearance", "点击头像进入设置，在外观中激活", {
            icon,
            ...ways,
          }),
        ]
      : [],
  ),
];
