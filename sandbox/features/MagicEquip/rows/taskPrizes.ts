/*
 * Rewards the task of the chapter that unlocks magic equipment with tickets and dust.
 */
import { opensAt } from "../../../balance";
import { amountOf } from "../../../catalogue";
import type { TaskPrize } from "../../MainTask/prizes";

export default [
  { chapter: opensAt.magicEquipment, reward: [amountOf("magicTickets", 10), amountOf("magicDust", 50)] },
] satisfies TaskPrize[];
