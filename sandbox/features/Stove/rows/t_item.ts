/*
 * Makes one item row per furnace skin; `effect` carries the skin's id, which the rule for received
 * items uses to unlock it.
 */
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { item } from "../../Bag/itemRows";
import { furnaceSkins } from "../furnaceSkins";

export default furnaceSkins.map(({ id, item: code, name, quality, spine }) =>
  item(code, name, quality, "furnace", "熔炉的外观，获得后可在熔炉旁更换", {
    type: ItemType.FurnaceFigue,
    icon: spine,
    effect: id,
    isShow: 0,
  }),
);
