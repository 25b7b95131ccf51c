import { itemsOfAwards } from "../../Appearance/awardItems";
import { SOURCE } from "../../Bag/items";
import { titles } from "../board";

export default itemsOfAwards(titles, SOURCE.festivals);
