import { portraitsOf } from "../Companion/portraits";
import { mounts } from "./mounts";

export const files = portraitsOf(mounts);
