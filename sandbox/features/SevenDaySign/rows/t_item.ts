/*
 * Makes the bag item for the head frame, with name, colour and icon taken from the frame itself so
 * both stay alike.
 */
import { item, SOURCE } from "../../Bag/itemRows";
import { lanternFrame } from "../prizes";

const { itemId, name, color, icon } = lanternFrame;

export default [
  item(itemId, `${name}头像框`, color, "appearance", "点击头像进入设置，在外观中激活", {
    icon,
    source: [SOURCE.signIn],
    jump: SOURCE.settings,
  }),
];
