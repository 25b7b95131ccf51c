import { chapterAtLevel, opensAt } from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import type { TaskPrize } from "../../MainTask/chapterPrizes";
import { levelForStage, pillsForStage } from "../heroes";

/** For a hero's first two stages, idle income brings enough pills only after the first night. */
export default [1, 2].map((stage) => ({
  chapter: Math.max(opensAt.roles, Math.round(chapterAtLevel(levelForStage(stage)))),
  reward: [amountOf("heroPills", pillsForStage(stage))],
})) satisfies TaskPrize[];
