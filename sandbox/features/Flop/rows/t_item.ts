/*
 * Makes the items for the card flip titles, with festivals as their source.
 */
import { titleItems } from "../../Appearance/titleItems";
import { SOURCE } from "../../Bag/itemFormat";
import { titles } from "../cardFlipPrizes";

export default titleItems(titles, SOURCE.festivals);
