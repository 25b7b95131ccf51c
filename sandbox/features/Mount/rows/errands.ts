import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { levelErrand } from "../../Companion/Companion";
import { mounts } from "../mounts";

export default [levelErrand(mounts, RecordType.MountLevel, "Mount")];
