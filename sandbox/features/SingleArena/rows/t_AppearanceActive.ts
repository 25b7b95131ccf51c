/*
 * Lists the arena's appearances: one row per title, then the robe.
 */
import { titleRow } from "../../Appearance/appearanceCatalogue";
import { robe, titles } from "../titlesAndRobe";

export default [...titles.map(titleRow), robe];
