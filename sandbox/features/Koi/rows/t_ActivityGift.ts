/*
 * Passes the event's packs on unchanged as the rows of this table.
 */
import { packs } from "../shop";

export default packs;
