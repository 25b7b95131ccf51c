/** State of another player's herb garden for a player who wants to steal from it. */
export enum DrugManorStealStatus {
  Wasteland = 1,
  Stealing = 2,
  Waiting = 3,
  CanSteal = 4,
}
