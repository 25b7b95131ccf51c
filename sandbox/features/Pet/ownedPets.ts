/*
 * Sets up the shared levels-and-plans logic for pets by naming their tables, ticket, counter and
 * reasons, and the code with which each forbidden step is refused.
 */
import { LevelsAndPlans } from "../SkillsAndPets/LevelsAndPlans";

export const ownedPets = new LevelsAndPlans({
  module: "Pet",
  ticket: "petTickets",
  firstSlotModule: 14,
  rows: (player) => player.rows("t_Pet"),
  // A level without a row in t_PetLevel, such as the highest one, has an undefined cost.
  costAt: (player, level) => player.tables.t_PetLevel[level]?.cost,
  counter: "PetUpLevelTimes",
  reasons: { activate: "Pet_Activate", raise: "Pet_LevelUp", raiseAll: "Pet_LevelUpBatch" },
  refusals: {
    notOwned: "Pet_PetNotGet",
    highestLevel: "Pet_PetMaxLevel",
    fewFragments: "Pet_PetNotEnough",
    placedAlready: "Pet_PetHadEquiped",
    slotClosed: "Pet_PetPosNotOpen",
    twiceInPlan: "Pet_PetSquadsIdDuplication",
    tooManyPlans: "Pet_PetSquadsFull",
    wrongPlan: "Pet_PetSquadsReplaceError",
    noSuchPlan: "Pet_PetNoSquads",
  },
});
