import { UISoundType } from "#core";
import { DynamicConfigData, ModuleId, SummonTimesType, SummonType } from "#game";

/** Summons per batch. Windows pass `One` for their small button and `Two` for the big one. */
export enum SummonTimesNeed {
  One = 15,
  Two = 35,
  Three = 175,
  Four = 1,
  Five = 10,
}

export type BatchSize = SummonTimesNeed.One | SummonTimesNeed.Two;

export const constants = () => DynamicConfigData.t_SummonConst[0];

/** Summons of equipment are left out, because their module always stays locked. */
export const MODULES = {
  [SummonType.Skill]: ModuleId.Summon_Skill.id,
  [SummonType.Pet]: ModuleId.Summon_Pet.id,
  [SummonType.GodEquip]: ModuleId.Summon_GodEquip.id,
};

export type SummonKind = keyof typeof MODULES;

export const SUMMON_KINDS = [
  SummonType.Skill,
  SummonType.Pet,
  SummonType.GodEquip,
] as const satisfies SummonKind[];

export const backgroundOf = (type: SummonType) => `UI/Summon/bg_${type}.jpg`;
export const videoKey = (type: SummonKind) => `AD_SUMMON_${type}` as const;

export const DRAW_SOUNDS: Record<SummonType, UISoundType> = {
  [SummonType.Equip]: UISoundType.DrawCard_Equip,
  [SummonType.Skill]: UISoundType.DrawCard_Skill,
  [SummonType.Pet]: UISoundType.DrawCard_Pet,
  [SummonType.GodEquip]: UISoundType.DrawCard_Equip,
};

/** Requests contain these ids instead of the number of summons. */
export const BATCH_IDS: Record<SummonTimesNeed, SummonTimesType> = {
  [SummonTimesNeed.One]: SummonTimesType.One,
  [SummonTimesNeed.Two]: SummonTimesType.Two,
  [SummonTimesNeed.Three]: SummonTimesType.Three,
  [SummonTimesNeed.Four]: SummonTimesType.Four,
  [SummonTimesNeed.Five]: SummonTimesType.Five,
};

/** `price`: of a missing ticket. */
export function ticketOf(type: SummonType) {
  const { skillSummonCost, petSummonCost, GodEquipSummonCost, replaceCost, godReplaceCost } = constants();
  if (type === SummonType.GodEquip) return { ticket: GodEquipSummonCost, price: godReplaceCost[0] };
  return { ticket: type === SummonType.Pet ? petSummonCost : skillSummonCost, price: replaceCost[0] };
}
