import { lookOfAward } from "../../Appearance/looks";
import { titles } from "../board";

export default titles.map(lookOfAward);
