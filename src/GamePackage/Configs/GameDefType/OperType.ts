/** How an entry of a push message changes a bag. */
export enum OperType {
  Add = 1,
  Update = 2,
  Del = 3,
  Move = 4,
  Split = 5,
}
