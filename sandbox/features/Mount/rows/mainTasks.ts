import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { classOf, levelTask, starOf } from "../../Companion/companionKind";
import { mounts } from "../mountCatalogue";

const feeding = levelTask(mounts, RecordType.MountLevel, "Mount");

/** The mounts' window names levels in the same way. */
export default [
  { ...feeding, desc: "坐骑升到%s", nameOf: (level: number) => `${classOf(level)}阶${starOf(level)}星` },
];
