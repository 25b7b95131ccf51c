import { lookOfAward } from "../../Appearance/looks";
import { titles } from "../races";

export default titles.map(lookOfAward);
