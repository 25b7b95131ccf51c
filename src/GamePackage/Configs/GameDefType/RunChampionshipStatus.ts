/** The phase of the run championship. */
export enum RunChampionshipStatus {
  Rest = 0,
  Start = 1,
}
