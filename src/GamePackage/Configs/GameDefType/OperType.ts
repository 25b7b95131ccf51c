/** What one entry of a bag push does to its bag. */
export enum OperType {
  Add = 1,
  Update = 2,
  Del = 3,
  Move = 4,
  Split = 5,
}
