import { BagType } from "../../../../src/GamePackage/Configs/GameDefType/BagType";
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import looks from "../../Appearance/rows/t_item";
import { giftsWith } from "../../Gift/limited";
import { choiceBoxes, fragments, giftBoxes } from "../boxes";
import { item, SOURCE } from "../items";

/** Boxes that no shop has are put together from pieces. */
function sourceOf(code: number, bag: BagType) {
  if (bag === BagType.EquipGem) return [SOURCE.stalls];
  if (bag === BagType.WarriorSpirit) return [SOURCE.spiritTrial];
  return giftsWith(code).length > 0 ? [SOURCE.gifts] : [];
}

const boxes = (all: typeof giftBoxes, type: ItemType, use: string) =>
  all.map(({ code, name, color, icon, about, bag }) =>
    item(code, name, color, icon, `${about}。${use}`, {
      type,
      category: bag,
      effect: code,
      effect1: Number(color >= 6),
      source: sourceOf(code, bag),
    }),
  );

export default [
  ...boxes(giftBoxes, ItemType.GiftBox, "打开后获得全部道具。"),
  ...boxes(choiceBoxes, ItemType.ChoiceBox, "打开后任选一种。"),
  // A fragment looks like its whole, with the mark of a piece.
  ...fragments.map(({ code, whole, name, color, needed }) => {
    const look = looks.find((row) => row.code === whole);
    return item(code, name, color, "page", `集齐${needed}片，可以缝成一件${look?.name}。`, {
      ...(look && { icon: look.icon, iconType: look.iconType }),
      type: ItemType.Fragment,
      category: BagType.Fragment,
      iconMark: 1,
      effect: whole,
      effectStr: String(needed),
      source: [SOURCE.gifts],
    });
  }),
];
