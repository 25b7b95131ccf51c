import { lookOfAward } from "../../Appearance/looks";
import { titles } from "../titles";

export default titles.map(lookOfAward);
