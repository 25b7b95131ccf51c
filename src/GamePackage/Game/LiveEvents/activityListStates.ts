/** How the list of activities shows a type whose time isn't that of its record. */
export interface ActivityListState {
  /** Seconds. */
  left: number;
  isOn: boolean;
  /** A line below the time. */
  note?: string;
  /** Says why the player can't go there now, if that is so. */
  isEntryRefused?(): boolean;
}

/** By type of activity. Features add theirs in their `index.ts`. */
export const activityListStates: Partial<Record<number, () => ActivityListState>> = {};
