/*
 * Pays out the cost of the first find at the chapter that opens treasures.
 */
import { opensAt } from "../../../balance";
import { amountOf } from "../../../catalogue";
import type { TaskPrize } from "../../MainTask/prizes";
import { findPrices } from "../treasures";

export default [
  { chapter: opensAt.treasures, reward: [amountOf("oldCoins", findPrices[0])] },
] satisfies TaskPrize[];
