import { titleRow } from "../../Appearance/appearanceRows";
import { keeperTitle } from "../prizes";

export default [titleRow(keeperTitle)];
