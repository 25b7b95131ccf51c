/*
 * Makes the bag item for the title of the first week, with name, colour and icon taken from the
 * title itself, so that a change there reaches the item too.
 */
import { titleIcon } from "../../Appearance/appearanceCatalogue";
import { item, SOURCE } from "../../Bag/itemRows";
import { discipleTitle } from "../tasksOfFirstTwoWeeks";

const { itemId, name, color } = discipleTitle;

export default [
  item(itemId, `称号·${name}`, color, "appearance", "点击头像进入设置，在外观中激活", {
    icon: titleIcon(discipleTitle),
    source: [SOURCE.sevenDays],
    jump: SOURCE.settings,
  }),
];
