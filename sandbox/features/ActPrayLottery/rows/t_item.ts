/*
 * Makes the items for the wishing tree's titles, with festivals as source.
 */
import { itemsOfAwards } from "../../Appearance/awardItems";
import { SOURCE } from "../../Bag/items";
import { titles } from "../titles";

export default itemsOfAwards(titles, SOURCE.festivals);
