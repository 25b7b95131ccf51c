import { titleRow } from "../../Appearance/appearanceRows";
import { titles } from "../lampBingoPrizes";

export default titles.map(titleRow);
