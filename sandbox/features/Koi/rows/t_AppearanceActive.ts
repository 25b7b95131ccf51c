import { titleRow } from "../../Appearance/appearanceRows";
import { titles } from "../pond";

export default titles.map(titleRow);
