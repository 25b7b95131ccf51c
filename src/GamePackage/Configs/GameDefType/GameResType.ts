/** Kind of thing in a cost or a reward. */
export enum GameResType {
  Money = 2,
  Item = 3,
}
