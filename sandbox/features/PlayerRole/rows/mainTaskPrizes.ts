import { chapterAtLevel, opensAt } from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import type { TaskPrize } from "../../MainTask/chapterPrizes";
import { levelForStage, pillsForStage } from "../heroes";

/** Pills for a hero's first two stages, because idle income brings enough of them only after the first night. */
export default [1, 2].map((stage) => ({
  chapter: Math.max(opensAt.roles, Math.round(chapterAtLevel(levelForStage(stage)))),
  reward: [amountOf("heroPills", pillsForStage(stage))],
})) satisfies TaskPrize[];
