/*
 * Makes an appearance row from each title of the card flip game.
 */
import { titleRow } from "../../Appearance/appearanceCatalogue";
import { titles } from "../cardFlipPrizes";

export default titles.map(titleRow);
