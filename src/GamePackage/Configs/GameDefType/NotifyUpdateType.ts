/** What a push does to a relationship list. */
export enum NotifyUpdateType {
  Add = 1,
  Delete = 2,
  Update = 3,
}
