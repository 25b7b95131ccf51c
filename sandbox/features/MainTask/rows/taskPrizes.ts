/*
 * Pairs chapters with fixed rewards: tickets, stamina, the cost of a furnace upgrade and the
 * materials from `paidByTasks`.
 */
import { furnaceChapter, opensAt, paidByTasks, staminaPerTask } from "../../../balance";
import { amountOf } from "../../../catalogue";
import { t_FurnaceUp } from "../../Stove/tables/t_FurnaceUp";
import { FIRST_SUMMON } from "../errands";
import type { TaskPrize } from "../prizes";

/**
 * The furnace entry reuses what the first row of `t_FurnaceUp` consumes, so the reward follows
 * when that cost changes.
 */
export default [
  { chapter: opensAt.skills, reward: [amountOf("skillTickets", FIRST_SUMMON)] },
  { chapter: furnaceChapter(2), reward: t_FurnaceUp.rows[0].consume },
  { chapter: opensAt.pets, reward: [amountOf("petTickets", FIRST_SUMMON)] },
  { chapter: opensAt.autoRefining, reward: [amountOf("stamina", 3 * staminaPerTask)] },
  { chapter: opensAt.talents, reward: [amountOf("stamina", 3 * staminaPerTask)] },
  ...paidByTasks().map(({ chapter, material, amount }) => ({
    chapter,
    reward: [amountOf(material, amount)],
  })),
] satisfies TaskPrize[];
