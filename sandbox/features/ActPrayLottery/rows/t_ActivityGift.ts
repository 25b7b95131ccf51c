/*
 * Puts the packs and shop wares of all variants into one table.
 */
import { sold } from "../shop";

export default Object.values(sold).flatMap(({ packs, wares }) => [...packs, ...wares]);
