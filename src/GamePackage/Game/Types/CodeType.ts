/** Kind of thing in a cost or a reward. */
export enum CodeType {
  EXP = 1,
  MONEY = 2,
  ITEM = 3,
  HERO = 4,
  VipExp = 5,
}
