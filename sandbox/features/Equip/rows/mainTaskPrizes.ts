import { GEMS_TO_MERGE, opensAt } from "../../../balance";
import { itemAmount } from "../../../currenciesAndMaterials";
import type { TaskPrize } from "../../MainTask/chapterPrizes";
import { gems } from "../gems";

const ofEachType = (amount: number) =>
  gems.filter(({ level }) => level === 1).map(({ code }) => itemAmount(code, amount));

/**
 * Main tasks give gems of each type for the first holes, and later enough to upgrade two of each type. Idle rewards
 * bring more only the next morning.
 */
export default [
  { chapter: opensAt.gems, reward: ofEachType(GEMS_TO_MERGE) },
  { chapter: opensAt.gems + 8, reward: ofEachType(2 * (GEMS_TO_MERGE - 1)) },
] satisfies TaskPrize[];
