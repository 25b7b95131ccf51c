import { itemRows } from "../../HiddenWeapons/Companion";
import { mounts } from "../mounts";

export default itemRows(mounts);
