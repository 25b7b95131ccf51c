/** The pools of a summon. */
export enum SummonType {
  Equip = 1,
  Skill = 2,
  Pet = 3,
  GodEquip = 4,
}
