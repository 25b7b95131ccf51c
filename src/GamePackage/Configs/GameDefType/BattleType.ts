export enum BattleType {
  /** The endless battle on the main screen. */
  Chapter = 1,
  Boss = 2,
  Village = 3,
  Coin = 4,
  Reward = 5,
  Guild = 6,
  Chase = 7,
  Tower = 8,
  Pvp = 9,
  PvpManor = 10,
  TeamCopy = 11,
  OfferReward = 12,
  Dreamland = 13,
  Mount = 14,
  SceneBoss = 15,
}
