/** What players can summon, each from its own pool. Summons of equipment always stay locked. */
export enum SummonType {
  Equip = 1,
  Skill = 2,
  Pet = 3,
  GodEquip = 4,
}
