import { lookOfAward } from "../../Appearance/looks";
import { robe, titles } from "../titles";

export default [...titles.map(lookOfAward), robe];
