/** Ids of the batches of summons. `SummonTimesNeed` has their sizes. */
export enum SummonTimesType {
  One = 1,
  Two = 2,
  Three = 3,
  Four = 4,
  Five = 5,
}
