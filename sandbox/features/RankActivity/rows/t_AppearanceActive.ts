/*
 * Makes an appearance row of each title won in rankings.
 */
import { titleRow } from "../../Appearance/appearanceCatalogue";
import { titles } from "../races";

export default titles.map(titleRow);
