/*
 * Lists the one box that `seniorBox` derives from the mount catalogue.
 */
import { seniorBox } from "../../Companion/companionKind";
import { mounts } from "../mountCatalogue";

export default [seniorBox(mounts)];
