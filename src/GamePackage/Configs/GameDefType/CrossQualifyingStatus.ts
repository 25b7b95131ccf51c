/** Phase of a stage of the cross-server contest. */
export enum CrossQualifyingStatus {
  Apply = 1,
  ApplyEnd = 2,
  Start = 3,
  End = 4,
}
