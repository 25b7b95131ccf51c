/*
 * Sets up the shared levels-and-plans logic for skills, with the rows, costs, counter and refusal
 * codes it works with.
 */
import { LevelsAndPlans } from "../SkillsAndPets/LevelsAndPlans";

export const ownedSkills = new LevelsAndPlans({
  module: "SkillEquip",
  ticket: "skillTickets",
  firstSlotModule: 4,
  rows: (player) => player.rows("t_SkillEquip"),
  // `t_SkillEquipLevel` has no row for the highest level, since nothing follows it. The cost is
  // then undefined instead of an error.
  costAt: (player, level) => player.tables.t_SkillEquipLevel[level]?.cost,
  counter: "SkillUpLevelTimes",
  reasons: { activate: "Skill_Activate", raise: "Skill_LevelUp", raiseAll: "Skill_LevelUpBatch" },
  refusals: {
    notOwned: "Skill_SkillNotGet",
    highestLevel: "Skill_SkillMaxLevel",
    fewFragments: "Skill_SkillNotEnough",
    placedAlready: "Skill_SkillHadEquiped",
    slotClosed: "Skill_SkillPosNotOpen",
    twiceInPlan: "Skill_SkillIdDuplication",
    tooManyPlans: "Skill_SkillSquadsFull",
    wrongPlan: "Skill_SkillSquadsReplaceError",
    noSuchPlan: "Skill_SkillSquadsNotFound",
  },
});
