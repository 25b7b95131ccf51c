/** What reads the charge statistics. */
export enum StatFuncType {
  SFT_WeekGift = 1,
}
