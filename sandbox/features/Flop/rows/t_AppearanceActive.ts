import { titleRow } from "../../Appearance/appearanceRows";
import { titles } from "../cardFlipPrizes";

export default titles.map(titleRow);
