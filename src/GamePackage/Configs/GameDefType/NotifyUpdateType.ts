/** How a push message changes a list of friends or other relationships. */
export enum NotifyUpdateType {
  Add = 1,
  Delete = 2,
  Update = 3,
}
