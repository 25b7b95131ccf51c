/** Kinds of sets in the handbook, where sets of skills or pets give a bonus. */
export enum WikiType {
  Equip = 1,
  Skill = 2,
  Pet = 3,
}
