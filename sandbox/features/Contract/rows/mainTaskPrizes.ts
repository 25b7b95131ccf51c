/*
 * Gives 100 contractPoints as a main task prize in the chapter that opens the contract feature.
 */
import { opensAt } from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import type { TaskPrize } from "../../MainTask/chapterPrizes";

export default [
  { chapter: opensAt.contract, reward: [amountOf("contractPoints", 100)] },
] satisfies TaskPrize[];
