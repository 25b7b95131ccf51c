/*
 * Derives the mounts' item rows from the catalogue, where changes belong.
 */
import { itemRows } from "../../Companion/companionKind";
import { mounts } from "../mountCatalogue";

export default itemRows(mounts);
