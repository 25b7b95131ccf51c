import { DAY, parseJsonObject, TranslationManager } from "#game";

/** How the server wants an activity shown. Events read further keys of their own. */
export interface ShowContent {
  /** The module that gates it and names its window. */
  moduleOpen?: number;
  /** The key of its rows in the design data. */
  moduleId?: number;
  /** 1: an entry of its own, 2: a member of the group `mainActiveId`. */
  activitymark?: number;
  mainActiveId?: number;
  /** 1 to 3: it may stand for its group, 4: it may not. */
  enterType?: number;
  row?: number;
  column?: number;
  sort?: number;
  activeBg?: string;
  /** Its preview pops up 1: once a day, 2: once a login. */
  remindType?: number;
  [key: string]: unknown;
}

export interface Activity extends Omit<Records["PActivity_Info"], "showContent"> {
  showContent: ShowContent;
  /** Orders the lists: by `sort`, then by the end. */
  sortKeyXX?: number;
}

export enum ActivityPhase {
  Pending,
  Ready,
  Running,
  /** Only rewards are claimed. */
  Reward,
  Ended,
}

/** What lasts so long has no end to count down to. */
const FOR_GOOD = 365 * DAY * 1000;

export const activityOf = (record: Records["PActivity_Info"]): Activity => ({
  ...record,
  name: record.name && TranslationManager.translateSpecialText(record.name),
  showContent: parseJsonObject(record.showContent),
});

/** The phase at a time, and the milliseconds until it ends; -1 if it never does. */
export function phaseOf(activity: Activity, now: number): [ActivityPhase, number] {
  const { realStartMs: start, realEndMs: end, readyTime: ready = 0, rewardTime: reward = 0 } = activity;
  if (end - start >= FOR_GOOD) return [ActivityPhase.Running, -1];
  if (now < ready) return [ActivityPhase.Pending, ready - now];
  if (now < start || (now === start && ready && reward)) return [ActivityPhase.Ready, start - now];
  if (now < reward) return [ActivityPhase.Running, reward - now];
  if (now > end || (now === end && !ready && !reward)) return [ActivityPhase.Ended, 0];
  return [reward ? ActivityPhase.Reward : ActivityPhase.Running, end - now];
}
