/** In prices and rewards. */
export enum GameResType {
  Money = 2,
  Item = 3,
}
