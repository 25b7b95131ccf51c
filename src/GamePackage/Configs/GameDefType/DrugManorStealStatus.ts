/** What a friend's manor has for a thief. */
export enum DrugManorStealStatus {
  Wasteland = 1,
  Stealing = 2,
  Waiting = 3,
  CanSteal = 4,
}
