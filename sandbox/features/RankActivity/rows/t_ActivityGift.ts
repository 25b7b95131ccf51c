/*
 * Puts race packs and contest packs into one gift table.
 */
import { contestPacks, packs } from "../races";

export default [...packs, ...contestPacks];
