import { titleRow } from "../../Appearance/appearanceRows";
import { titles } from "../board";

export default titles.map(titleRow);
