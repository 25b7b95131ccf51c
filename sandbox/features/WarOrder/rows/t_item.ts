/*
 * Makes the bag item for each chat bubble, with the same icon name as its appearance.
 */
import { item, SOURCE } from "../../Bag/itemRows";
import { chatBubbles } from "../passes";

export default chatBubbles.map(({ itemId, name, color, picture }) =>
  item(itemId, `气泡·${name}`, color, "appearance", "点击头像进入设置，在外观中激活", {
    icon: `bubble_${picture}`,
    source: [SOURCE.passes],
    jump: SOURCE.settings,
  }),
);
