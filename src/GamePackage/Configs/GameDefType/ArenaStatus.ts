/**
 * Phases of the arena: 0 while results are settled, 1 while fights run, as in the test command
 * `Arena`.
 */
export enum ArenaStatus {
  Reward = 0,
  Start = 1,
}
