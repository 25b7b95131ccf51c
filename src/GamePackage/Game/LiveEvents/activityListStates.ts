/** A row in `ActivityInfoView`. */
export interface ActivityListState {
  /** Seconds. */
  left: number;
  isOn: boolean;
  /** Below the remaining time. */
  note?: string;
  /** Also tells the player why. */
  isEntryRefused?(): boolean;
}

/** By activity type, in place of what follows from the activity's dates. Features add theirs in their `index.ts`. */
export const activityListStates: Partial<Record<number, () => ActivityListState>> = {};
