/** How a push message changes an entry of a bag. */
export enum OperType {
  Add = 1,
  Update = 2,
  Del = 3,
  Move = 4,
  Split = 5,
}
