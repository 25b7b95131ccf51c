/** Features that use the payment statistics. */
export enum StatFuncType {
  SFT_WeekGift = 1,
}
