import { titleRow } from "../../Appearance/appearanceRows";
import { keeperTitle } from "../killRewards";

export default [titleRow(keeperTitle)];
