import { titleRow } from "../../Appearance/appearanceRows";
import { titles } from "../titles";

export default titles.map(titleRow);
