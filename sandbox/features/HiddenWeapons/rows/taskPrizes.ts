import { CHAPTERS_TO_SHARE, earned, opensAt, upTo } from "../../../balance";
import { amountOf } from "../../../catalogue";
import { taskPrizes } from "../../Companion/Companion";
import type { TaskPrize } from "../../MainTask/prizes";
import { backDecorations } from "../backDecorations";
import { hiddenWeapons } from "../hiddenWeapons";

/**
 * Ore comes with the tower's daily reward, which on the first day is collected before the weapon opens. So the chapters after
 * the opening pay that day's ore; otherwise the tasks that ask for its levels would end the first sitting.
 */
const firstDay: TaskPrize[] = upTo(CHAPTERS_TO_SHARE).map((later) => {
  const chapter = opensAt.hiddenWeapon + later;
  return { chapter, reward: [amountOf("ore", Math.ceil(earned("ore", chapter - 1, chapter)))] };
});

export default [...[hiddenWeapons, backDecorations].flatMap(taskPrizes), ...firstDay];
