import { titleItems } from "../../Appearance/titleItems";
import { SOURCE } from "../../Bag/items";
import { titles } from "../pond";

export default titleItems(titles, SOURCE.festivals);
