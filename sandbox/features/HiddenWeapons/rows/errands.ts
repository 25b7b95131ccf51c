import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { TASK_DEMAND } from "../../../balance";
import { levelTask } from "../../Companion/companionKind";
import { backDecorations } from "../backDecorations";
import { hiddenWeapons } from "../hiddenWeapons";

/** Its tasks ask for less: half of the feathers come from the offer boss, for which a short sitting has little time. */
const adorning = levelTask(backDecorations, RecordType.BackLevelCount, "BackDecoration");

export default [
  levelTask(hiddenWeapons, RecordType.HiddenWeaponsLevelCount, "HiddenWeapons"),
  { ...adorning, target: (won: number) => Math.round(TASK_DEMAND * adorning.target(won)) },
];
