/** Kinds of sets in the handbook. */
export enum WikiType {
  Equip = 1,
  Skill = 2,
  Pet = 3,
}
