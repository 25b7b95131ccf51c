/** Ids of the batches. `SummonTimesNeed` says how many things each has. */
export enum SummonTimesType {
  One = 1,
  Two = 2,
  Three = 3,
  Four = 4,
  Five = 5,
}
