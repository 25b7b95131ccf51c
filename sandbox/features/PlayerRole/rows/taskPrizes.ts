import { chapterAtLevel, opensAt } from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import type { TaskPrize } from "../../MainTask/chapterPrizes";
import { levelForStage, pillsForStage } from "../heroes";

/** Players get pills from idle time only the next morning, so tasks reward enough for the first two stages. */
export default [1, 2].map((stage) => ({
  chapter: Math.max(opensAt.roles, Math.round(chapterAtLevel(levelForStage(stage)))),
  reward: [amountOf("heroPills", pillsForStage(stage))],
})) satisfies TaskPrize[];
