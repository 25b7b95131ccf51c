import { titleRow } from "../../Appearance/appearanceRows";
import { keeperTitle } from "../killRewardBalance";

export default [titleRow(keeperTitle)];
