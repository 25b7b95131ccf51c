/*
 * Lists rewards tied to single chapters, which `schedule` gathers into what the last main task of
 * a chapter pays.
 */
import { opensAt, paidByTasks, staminaPerTask } from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import type { TaskPrize } from "../chapterPrizes";
import { FIRST_SUMMON } from "../taskTemplates";

/**
 * Two entries may name the same chapter: `schedule` joins their rewards instead of letting the
 * later one replace the earlier.
 */
export default [
  { chapter: opensAt.skills, reward: [amountOf("skillTickets", FIRST_SUMMON)] },
  { chapter: opensAt.pets, reward: [amountOf("petTickets", FIRST_SUMMON)] },
  { chapter: opensAt.autoRefining, reward: [amountOf("stamina", 3 * staminaPerTask)] },
  { chapter: opensAt.talents, reward: [amountOf("stamina", 3 * staminaPerTask)] },
  ...paidByTasks().map(({ chapter, material, amount }) => ({
    chapter,
    reward: [amountOf(material, amount)],
  })),
] satisfies TaskPrize[];
