/*
 * Makes an appearance row for each of the wishing tree's titles.
 */
import { titleRow } from "../../Appearance/appearanceCatalogue";
import { titles } from "../titles";

export default titles.map(titleRow);
