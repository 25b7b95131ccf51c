import { titleItems } from "../../Appearance/titleItems";
import { SOURCE } from "../../Bag/itemFormat";
import { titles } from "../lampBingoPrizes";

export default titleItems(titles, SOURCE.festivals);
