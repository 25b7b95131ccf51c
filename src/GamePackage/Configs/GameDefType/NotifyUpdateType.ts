/** How a push message changes a list of relationships. */
export enum NotifyUpdateType {
  Add = 1,
  Delete = 2,
  Update = 3,
}
