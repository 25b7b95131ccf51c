import { SummonType } from "../../../src/GamePackage/Configs/GameDefType/SummonType";
import type { ModuleName } from "../../../src/GamePackage/Game/Consts/ModuleId";
import type { SummonTicket } from "../../balance";

export interface Kind {
  type: SummonType;
  module: ModuleName;
  ticket: SummonTicket;
}

/** Each kind draws from the items whose table row names it in `summon`. */
export const KINDS: Kind[] = [
  { type: SummonType.Skill, module: "Summon_Skill", ticket: "skillTickets" },
  { type: SummonType.Pet, module: "Summon_Pet", ticket: "petTickets" },
  { type: SummonType.GodEquip, module: "Summon_GodEquip", ticket: "magicTickets" },
];
