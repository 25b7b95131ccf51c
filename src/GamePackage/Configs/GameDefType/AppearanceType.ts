export enum AppearanceType {
  HeadFrame = 1,
  Title = 2,
  Bubble = 3,
  Weapon = 4,
  /** The hidden weapon. */
  Artifact = 5,
  Hat = 6,
  FacialWear = 7,
  Mount = 8,
  Fashion = 9,
  Career = 10,
  HairColor = 11,
  Back = 12,
  /** Light effect of magic equipment. */
  GodEquip1 = 13,
  Sex = 14,
}
