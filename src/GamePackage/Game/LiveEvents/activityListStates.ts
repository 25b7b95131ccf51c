/**
 * Remaining time and state of an activity in the list of activities. Needed if they differ from what the server says
 * about the activity.
 */
export interface ActivityListState {
  /** Remaining time of the activity in seconds. */
  left: number;
  isOn: boolean;
  /** Text shown below the activity's remaining time. */
  note?: string;
  /** Tells the player why the activity can't be opened now, and returns true; returns false if it can. */
  isEntryRefused?(): boolean;
}

/** Functions that return an activity's state in the list, by activity type. Features add theirs in their `index.ts`. */
export const activityListStates: Partial<Record<number, () => ActivityListState>> = {};
