/** Summons of `Equip` always stay locked: equipment comes from the furnace. */
export enum SummonType {
  Equip = 1,
  Skill = 2,
  Pet = 3,
  GodEquip = 4,
}
