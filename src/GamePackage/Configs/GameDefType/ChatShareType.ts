/** What a player can post into the chat besides text. */
export enum ChatShareType {
  SkillShare = 1,
  PetShare = 2,
  GuildHelpShare = 3,
  Team = 4,
  /** A guild's limited boss is about to appear. */
  GBLimitForeShow = 5,
  CrossQualifyingBattle = 6,
  ParkingPlunder = 7,
  ObtainFish = 8,
}
