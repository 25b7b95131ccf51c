/*
 * Turns each title of the lamp event into an appearance row.
 */
import { titleRow } from "../../Appearance/appearanceCatalogue";
import { titles } from "../lampBingoPrizes";

export default titles.map(titleRow);
