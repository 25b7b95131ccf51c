export enum ChatShareType {
  SkillShare = 1,
  PetShare = 2,
  GuildHelpShare = 3,
  Team = 4,
  /** Notice in the guild's chat that the entrance to the Dreamland boss is open. */
  GBLimitForeShow = 5,
  CrossQualifyingBattle = 6,
  ParkingPlunder = 7,
  ObtainFish = 8,
}
