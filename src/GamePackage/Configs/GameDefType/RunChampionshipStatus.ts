/**
 * Whether the championship rests or runs; the test command `RunChampionship` takes the same 0 and
 * 1.
 */
export enum RunChampionshipStatus {
  Rest = 0,
  Start = 1,
}
