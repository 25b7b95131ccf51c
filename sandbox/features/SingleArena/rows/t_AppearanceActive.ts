import { titleRow } from "../../Appearance/appearanceRows";
import { robe, titles } from "../titles";

export default [...titles.map(titleRow), robe];
