/** Options for how many things to summon at once. The number is that of the option in the table. */
export enum SummonTimesType {
  One = 1,
  Two = 2,
  Three = 3,
  Four = 4,
  Five = 5,
}
