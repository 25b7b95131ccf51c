/** Ids of the batches in which the player can summon things. `SummonTimesNeed` says how many things a batch has. */
export enum SummonTimesType {
  One = 1,
  Two = 2,
  Three = 3,
  Four = 4,
  Five = 5,
}
