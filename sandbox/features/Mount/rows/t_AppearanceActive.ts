import { lookRows } from "../../Companion/Companion";
import { mounts } from "../mounts";

export default lookRows(mounts);
