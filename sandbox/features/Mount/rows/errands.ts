import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { classOf, levelTask, starOf } from "../../Companion/companionKind";
import { mounts } from "../mounts";

const feeding = levelTask(mounts, RecordType.MountLevel, "Mount");

/** The mount's window shows class and star in place of the level. */
export default [
  { ...feeding, desc: "坐骑升到%s", nameOf: (level: number) => `${classOf(level)}阶${starOf(level)}星` },
];
