import { lookOfAward } from "../../Appearance/looks";
import { titles } from "../pond";

export default titles.map(lookOfAward);
