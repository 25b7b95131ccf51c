import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { classOf, levelTask, starOf } from "../../Companion/companionKind";
import { mounts } from "../mounts";

const feeding = levelTask(mounts, RecordType.MountLevel, "Mount");

/** The task names class and star instead of the mount level, as the mount's window does. */
export default [
  { ...feeding, desc: "坐骑升到%s", nameOf: (level: number) => `${classOf(level)}阶${starOf(level)}星` },
];
