import { DAY, parseJsonObject, type ResEntry, TranslationManager } from "#game";

/** Display options from the server. Some events also read keys that aren't listed here. */
export interface ShowContent {
  /** The module that unlocks the activity and names its window. */
  moduleOpen?: number;
  /** The data tables list the activity's rows under this number. */
  moduleId?: number;
  /**
   * 1: the activity has its own entry in the list of activities or of races. 2: it belongs to the group `mainActiveId`.
   */
  activitymark?: number;
  mainActiveId?: number;
  /** 1 to 3: the activity can represent its group in the list of activities; 4: it can't. */
  enterType?: number;
  row?: number;
  column?: number;
  sort?: number;
  activeBg?: string;
  /** 1: the activity is announced once a day, 2: once per login. */
  remindType?: number;
  /** Shown in the announcement, the great one first. */
  prizes?: ResEntry[];
  [key: string]: unknown;
}

export interface Activity extends Omit<Records["PActivity_Info"], "showContent"> {
  showContent: ShowContent;
  /** Made of `sort`, then the end time. */
  sortKeyXX?: number;
}

export enum ActivityPhase {
  Pending,
  Ready,
  Running,
  /** Rewards can be claimed, but nothing more can be earned. */
  Reward,
  Ended,
}

const PERMANENT_DURATION_MS = 365 * DAY * 1000;

export const activityOf = (record: Records["PActivity_Info"]): Activity => ({
  ...record,
  name: record.name && TranslationManager.translateSpecialText(record.name),
  showContent: parseJsonObject(record.showContent),
});

/** With the milliseconds until the phase ends: -1 for permanent activities, 0 after the end. */
export function phaseOf(activity: Activity, now: number): [ActivityPhase, number] {
  const { realStartMs: start, realEndMs: end, readyTime: ready = 0, rewardTime: reward = 0 } = activity;
  if (end - start >= PERMANENT_DURATION_MS) return [ActivityPhase.Running, -1];
  if (now < ready) return [ActivityPhase.Pending, ready - now];
  if (now < start || (now === start && ready && reward)) return [ActivityPhase.Ready, start - now];
  if (now < reward) return [ActivityPhase.Running, reward - now];
  if (now > end || (now === end && !ready && !reward)) return [ActivityPhase.Ended, 0];
  return [reward ? ActivityPhase.Reward : ActivityPhase.Running, end - now];
}
