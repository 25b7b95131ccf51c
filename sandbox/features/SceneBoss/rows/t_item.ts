/*
 * Builds the bag item for the keeper title. Id, name and colour come from `keeperTitle`, so item
 * and title can't drift apart.
 */
import { titleIcon } from "../../Appearance/appearanceCatalogue";
import { item, SOURCE } from "../../Bag/itemRows";
import { keeperTitle } from "../killRewardBalance";

const { itemId, name, color } = keeperTitle;

export default [
  item(itemId, `称号·${name}`, color, "appearance", "点击头像进入设置，在外观中激活", {
    icon: titleIcon(keeperTitle),
    source: [SOURCE.sceneBoss],
    jump: SOURCE.settings,
  }),
];
