/** Slots of a player's appearance. */
export enum AppearanceType {
  HeadFrame = 1,
  Title = 2,
  Bubble = 3,
  Weapon = 4,
  /** Slot of the hidden weapon's appearance. */
  Artifact = 5,
  Hat = 6,
  FacialWear = 7,
  Mount = 8,
  /** Slot of the outfit. */
  Fashion = 9,
  Career = 10,
  HairColor = 11,
  Back = 12,
  /** The light effect of magic equipment, as a part of the player's appearance. */
  GodEquip1 = 13,
  Sex = 14,
}
