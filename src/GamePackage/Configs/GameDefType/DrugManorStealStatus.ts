/** State of another player's herb garden. */
export enum DrugManorStealStatus {
  Wasteland = 1,
  Stealing = 2,
  Waiting = 3,
  CanSteal = 4,
}
