import { GEMS_TO_MERGE, opensAt } from "../../../balance";
import { itemAmount } from "../../../currenciesAndMaterials";
import type { TaskPrize } from "../../MainTask/chapterPrizes";
import { gems } from "../gemCatalogue";

const ofEachType = (amount: number) =>
  gems.filter(({ level }) => level === 1).map(({ code }) => itemAmount(code, amount));

/** At first enough for the first holes, later enough to upgrade two gems of each type. */
export default [
  { chapter: opensAt.gems, reward: ofEachType(GEMS_TO_MERGE) },
  { chapter: opensAt.gems + 8, reward: ofEachType(2 * (GEMS_TO_MERGE - 1)) },
] satisfies TaskPrize[];
