import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { TASK_DEMAND } from "../../../balance";
import { levelTask } from "../../Companion/companionKind";
import { backDecorations } from "../backDecorations";
import { hiddenWeapons } from "../hiddenWeapons";

const adorning = levelTask(backDecorations, RecordType.BackLevelCount, "BackDecoration");

export default [
  levelTask(hiddenWeapons, RecordType.HiddenWeaponsLevelCount, "HiddenWeapons"),
  // Lower targets: half of the feathers that upgrade back decorations come from the bounty boss, for which players with
  // short sessions have little time.
  { ...adorning, target: (won: number) => Math.round(TASK_DEMAND * adorning.target(won)) },
];
