/** Phases of each stage of the contest between servers. */
export enum CrossQualifyingStatus {
  Apply = 1,
  ApplyEnd = 2,
  Start = 3,
  End = 4,
}
