/** Features that use the player's payment statistics. */
export enum StatFuncType {
  SFT_WeekGift = 1,
}
