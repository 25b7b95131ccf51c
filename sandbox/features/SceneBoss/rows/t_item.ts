import { iconOfAward } from "../../Appearance/looks";
import { item, SOURCE } from "../../Bag/items";
import { keeper } from "../prizes";

const { itemId, name, color } = keeper;

export default [
  item(itemId, `称号·${name}`, color, "appearance", "点击头像进入设置，在外观中激活", {
    icon: iconOfAward(keeper),
    source: [SOURCE.sceneBoss],
    jump: SOURCE.settings,
  }),
];
