import { titleRow } from "../../Appearance/appearanceRows";
import { titles } from "../races";

export default titles.map(titleRow);
