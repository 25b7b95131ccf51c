/*
 * Two main-task templates, one for skill summons and one for pet summons, each with its own
 * ticket.
 */
import { SummonType } from "../../../../src/GamePackage/Configs/GameDefType/SummonType";
import { summoning } from "../../MainTask/taskTemplates";

export default [
  summoning(SummonType.Skill, "法术", "skillTickets", "Summon_Skill"),
  summoning(SummonType.Pet, "同伴", "petTickets", "Summon_Pet"),
];
