import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { levelTask } from "../../Companion/companionKind";
import { mounts } from "../mounts";

export default [levelTask(mounts, RecordType.MountLevel, "Mount")];
