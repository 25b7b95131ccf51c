import { seniorBox } from "../../Companion/companionKind";
import { mounts } from "../mounts";

export default [seniorBox(mounts)];
