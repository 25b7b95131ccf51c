/**
 * Ids that the server uses for the numbers of things that can be summoned at once. `SummonTimesNeed` has these numbers.
 */
export enum SummonTimesType {
  One = 1,
  Two = 2,
  Three = 3,
  Four = 4,
  Five = 5,
}
