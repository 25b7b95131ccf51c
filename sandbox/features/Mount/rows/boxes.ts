import { seniorBox } from "../../Companion/Companion";
import { mounts } from "../mounts";

export default [seniorBox(mounts)];
