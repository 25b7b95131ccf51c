import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { TASK_DEMAND } from "../../../balance";
import { levelErrand } from "../../Companion/Companion";
import { backDecorations } from "../backDecorations";
import { hiddenWeapons } from "../hiddenWeapons";

/** Its tasks ask for less: half of the feathers come from the offer boss, for which a short sitting has little time. */
const adorning = levelErrand(backDecorations, RecordType.BackLevelCount, "BackDecoration");

export default [
  levelErrand(hiddenWeapons, RecordType.HiddenWeaponsLevelCount, "HiddenWeapons"),
  { ...adorning, target: (won: number) => Math.round(TASK_DEMAND * adorning.target(won)) },
];
