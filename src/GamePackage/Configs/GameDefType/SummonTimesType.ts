/** How many a summon draws at once: the number of an option of the pool. */
export enum SummonTimesType {
  One = 1,
  Two = 2,
  Three = 3,
  Four = 4,
  Five = 5,
}
