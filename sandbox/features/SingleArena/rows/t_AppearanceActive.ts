import { titleRow } from "../../Appearance/appearanceRows";
import { robe, titles } from "../titlesAndRobe";

export default [...titles.map(titleRow), robe];
