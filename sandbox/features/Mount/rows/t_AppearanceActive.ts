/*
 * Derives the mounts' appearance rows from the catalogue, where changes belong.
 */
import { companionAppearanceRows } from "../../Companion/companionKind";
import { mounts } from "../mountCatalogue";

export default companionAppearanceRows(mounts);
