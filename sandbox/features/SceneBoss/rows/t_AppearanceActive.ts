/*
 * Builds the title's row from `keeperTitle`, which `RARE_REWARD` also uses.
 */
import { titleRow } from "../../Appearance/appearanceCatalogue";
import { keeperTitle } from "../killRewardBalance";

export default [titleRow(keeperTitle)];
