/** For activities whose remaining time or state doesn't follow from their dates. */
export interface ActivityListState {
  /** Seconds. */
  left: number;
  isOn: boolean;
  /** Below the remaining time. */
  note?: string;
  /** Also tells the player why. */
  isEntryRefused?(): boolean;
}

/** By activity type. Features add theirs in their `index.ts`. */
export const activityListStates: Partial<Record<number, () => ActivityListState>> = {};
