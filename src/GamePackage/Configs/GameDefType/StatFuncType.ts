/**
 * Has a single member, numbered 1, which patch scripts reach through `GameDef`.
 */
export enum StatFuncType {
  SFT_WeekGift = 1,
}
