import { itemRows } from "../../Companion/companionKind";
import { mounts } from "../mounts";

export default itemRows(mounts);
