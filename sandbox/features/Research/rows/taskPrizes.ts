/*
 * Adds 100 crystals as the task prize for the chapter that opens research.
 */
import { opensAt } from "../../../balance";
import { amountOf } from "../../../catalogue";
import type { TaskPrize } from "../../MainTask/prizes";

export default [{ chapter: opensAt.research, reward: [amountOf("crystals", 100)] }] satisfies TaskPrize[];
