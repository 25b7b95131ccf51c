/*
 * Makes the items for the event's titles, with the festivals as source.
 */
import { titleItems } from "../../Appearance/titleItems";
import { SOURCE } from "../../Bag/itemRows";
import { titles } from "../lampBingoPrizes";

export default titleItems(titles, SOURCE.festivals);
