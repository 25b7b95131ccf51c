import { itemRows } from "../../Companion/Companion";
import { mounts } from "../mounts";

export default itemRows(mounts);
