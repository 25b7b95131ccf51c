/** Kind of thing in a cost or a reward. Currencies and items have the same numbers as in `GameResType`. */
export enum CodeType {
  EXP = 1,
  MONEY = 2,
  ITEM = 3,
  HERO = 4,
  VipExp = 5,
}
