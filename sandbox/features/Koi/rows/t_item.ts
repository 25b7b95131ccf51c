import { itemsOfAwards } from "../../Appearance/awardItems";
import { SOURCE } from "../../Bag/items";
import { titles } from "../pond";

export default itemsOfAwards(titles, SOURCE.festivals);
