/** What the player is rewarded with for watching a video. */
export enum VideoPurpose {
  Summon = 1,
  Research = 2,
  Mine = 3,
  CopyTicket = 4,
  HeroPills = 5,
  DailyTask = 6,
  IdleIncome = 7,
  Blessing = 8,
  Mail = 9,
  FlyBox = 10,
  Speed = 11,
  Manor = 12,
  Furnace = 13,
  Wheel = 14,
}
