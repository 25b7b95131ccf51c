/*
 * Rewards the chapter that opens treasures with the price of the first find.
 */
import { opensAt } from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import type { TaskPrize } from "../../MainTask/chapterPrizes";
import { findPrices } from "../treasures";

export default [
  { chapter: opensAt.treasures, reward: [amountOf("oldCoins", findPrices[0])] },
] satisfies TaskPrize[];
