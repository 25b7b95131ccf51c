/** The kind of a cost or reward line. */
export enum GameResType {
  Money = 2,
  Item = 3,
}
