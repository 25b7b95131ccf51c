/*
 * Uses the feature's packs unchanged as the rows of this table.
 */
import { packs } from "../packs";

export default packs;
