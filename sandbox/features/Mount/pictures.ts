import { portraitsOf } from "../Companion/portraits";
import { mounts } from "./mountCatalogue";

export const files = portraitsOf(mounts);
