/** What is drawn by lot, each from its own pool. */
export enum SummonType {
  Equip = 1,
  Skill = 2,
  Pet = 3,
  GodEquip = 4,
}
