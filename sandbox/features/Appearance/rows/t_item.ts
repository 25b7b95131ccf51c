/*
 * Lists the items that unlock appearances: one for each outfit, one for each outfit's fragments,
 * and one for each decoration that has an `itemId`. Decorations that players own from the start
 * have none and so yield no row.
 */
import { BagType } from "../../../../src/GamePackage/Configs/GameDefType/BagType";
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { item, SOURCE } from "../../Bag/itemRows";
import { cardDecorations, fragments, outfits } from "../appearanceCatalogue";

const source = [SOURCE.mainTasks];

export default [
  ...outfits.map(({ item: code, name, color, spine }) =>
    item(code, name, color, "appearance", "在设置的时装页解锁或升级这套时装", {
      type: ItemType.Skin,
      icon: `head_${spine}`,
      source,
      jump: SOURCE.outfits,
    }),
  ),
  ...fragments.map(({ code, whole, name, color, needed }) => {
    // The fragment borrows the name and head icon of the outfit it becomes: 46002 finds 45002, so
    // its text asks for 45 pieces. `whole` must match an outfit's `item`, or both texts would
    // contain "undefined".
    const outfit = outfits.find(({ item }) => item === whole);
    return item(code, name, color, "page", `集齐${needed}片，可以缝成一件${outfit?.name}`, {
      icon: `head_${outfit?.spine}`,
      type: ItemType.Fragment,
      category: BagType.Fragment,
      iconMark: 1,
      effect: whole,
      effectStr: String(needed),
      source: [SOURCE.gifts],
    });
  }),
  ...cardDecorations.flatMap(({ itemId, name, noun, color, icon }) =>
    itemId
      ? [
          item(itemId, `${noun}·${name}`, color, "appearance", "点击头像进入设置，在外观中激活", {
            icon,
            source,
            jump: SOURCE.settings,
          }),
        ]
      : [],
  ),
];
