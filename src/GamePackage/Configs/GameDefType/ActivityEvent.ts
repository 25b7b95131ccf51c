/**
 * Numbers the events of an activity from 1; patch scripts get them through `GameDef`.
 */
export enum ActivityEvent {
  Start = 1,
  ReadyStart = 2,
  Close = 3,
  Reward = 4,
}
