/** Kind of resource in a price or a reward. */
export enum GameResType {
  Money = 2,
  Item = 3,
}
