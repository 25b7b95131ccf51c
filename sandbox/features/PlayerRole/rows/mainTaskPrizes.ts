import { chapterAtLevel, opensAt } from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import type { TaskPrize } from "../../MainTask/chapterPrizes";
import { levelForStage, pillsForStage } from "../heroes";

/**
 * Idle time brings the pills for heroes only from the next morning on, so main tasks pay enough for the first two
 * stages.
 */
export default [1, 2].map((stage) => ({
  chapter: Math.max(opensAt.roles, Math.round(chapterAtLevel(levelForStage(stage)))),
  reward: [amountOf("heroPills", pillsForStage(stage))],
})) satisfies TaskPrize[];
