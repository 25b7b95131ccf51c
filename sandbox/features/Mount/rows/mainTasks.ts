/*
 * Offers the task of raising the mount's level, worded with the name that `levelName` gives the
 * level.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { levelName, levelTask } from "../../Companion/companionKind";
import { mounts } from "../mountCatalogue";

const feeding = levelTask(mounts, RecordType.MountLevel, "Mount");

export default [{ ...feeding, desc: "坐骑升到%s", nameOf: (level: number) => levelName(mounts, level) }];
