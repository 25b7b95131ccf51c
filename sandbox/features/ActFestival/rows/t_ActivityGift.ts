/*
 * Joins the packs and wares of the festivals into one flat list of rows; the snow festival adds
 * packs only.
 */
import { sold } from "../festivalPrizesAndGoods";

const { river, autumn, snow } = sold;

export default [river.packs, river.wares, autumn.packs, autumn.wares, snow.packs].flat();
