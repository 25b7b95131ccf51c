import { companionAppearanceRows } from "../../Companion/companionKind";
import { mounts } from "../mounts";

export default companionAppearanceRows(mounts);
