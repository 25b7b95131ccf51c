import { type ScheduleHandle, Scheduler, type View, ViewManager } from "#core";
import { parseList, type RunningRecord } from "../guideTableTypes";
import { isNamed } from "./findTarget";

/** Result of an attempt to find and show the element that a guide points at. */
export enum SearchOutcome {
  Shown,
  NoWindow,
  WaitingAfterWindow,
  NoNode,
  WaitingAfterNode,
  OffScreen,
}

/** Functions of the guide's page that the search for the guide's target calls. */
export interface SearchPage {
  attempt(elapsed: number, unit: number): SearchOutcome;
  topWindow(): View | undefined;
  unlock(): void;
  giveUp(): void;
}

/**
 * The search for a guide's target counts time in tenths of a second. Each pause between two attempts is one tenth
 * longer than the last.
 */
const TENTHS = 10;
const USUAL_LOCK = 1;
/**
 * If `waitView` or `waitNode` of a guide's record is above its lock time, the search for its target locks the
 * screen for up to that many seconds plus this margin.
 */
const LOCK_MARGIN = 0.2;
/**
 * Seconds after which a long search for a guide's target unlocks the screen: the first time, and then at regular
 * intervals.
 */
const UNLOCK_AFTER = { first: 5, every: 10 };

/**
 * Searches for the target of a guide's record (one action of the guide) at increasing intervals. Unlocks the screen if
 * this takes long, and gives up at the limit that the record sets.
 */
export class TargetSearch {
  /**
   * Whether the search still has to unlock the screen when the lock time of the guide's record is over. False as soon
   * as the screen is locked or unlocked during the search.
   */
  ownsLock = true;
  private nextUnlock = UNLOCK_AFTER.first;
  private timer?: ScheduleHandle;
  /**
   * Duration of the search for a guide's target so far, and of the current pause between two attempts, in tenths of a
   * second.
   */
  private elapsed = 0;
  private pause = 0;

  constructor(
    private readonly record: RunningRecord,
    private readonly page: SearchPage,
    private top = page.topWindow(),
  ) {}

  /** Tries to find the guide's target now, and repeats this until the search ends. */
  run() {
    const { record, page } = this;
    const elapsed = this.elapsed / TENTHS;
    const outcome = page.attempt(elapsed, this.unit);
    if (outcome === SearchOutcome.Shown) return;
    this.goOnSoon();
    if (!record.isWeak) this.unlockIfDue(elapsed);
    const isWaiting =
      outcome === SearchOutcome.WaitingAfterWindow || outcome === SearchOutcome.WaitingAfterNode;
    if (!isWaiting && this.isHopeless(elapsed)) page.giveUp();
  }

  /** If another window is in front, restarts the pauses and the count of attempts, but not a limit in seconds. */
  windowsChanged() {
    const top = this.page.topWindow();
    if (top === this.top) return;
    this.top = top;
    this.pause = 0;
    this.record.checkNextDt = undefined;
    this.goOnSoon();
  }

  stop() {
    Scheduler.unschedule(this.timer);
  }

  private goOnSoon() {
    this.stop();
    this.pause++;
    this.timer = Scheduler.scheduleOnce(this.pause / TENTHS, () => {
      this.elapsed += this.pause;
      this.run();
    });
  }

  private get unit() {
    return this.record.onceTime ?? 1;
  }

  private unlockIfDue(elapsed: number) {
    const { lockTime, waitView, waitNode, lock } = this.record;
    let locked = lockTime ?? USUAL_LOCK;
    for (const wait of [waitView, waitNode]) if (wait && wait > locked) locked = wait + LOCK_MARGIN;
    if (this.ownsLock && elapsed > locked) this.page.unlock();
    if (lock || elapsed <= this.nextUnlock) return;
    this.nextUnlock += UNLOCK_AFTER.every;
    this.page.unlock();
  }

  private isHopeless(elapsed: number) {
    const { record } = this;
    const [rule, limit, ...windows] = parseList(record.checkNext);
    if (rule === "1") return elapsed > Number(limit);
    // Don't give up while a page is loading, because the guide's target may be on this page.
    if (ViewManager.loadingSign.isExpecting) return false;
    const isOnTop = windows.some((name) => isNamed(this.page.topWindow(), name));
    if (rule !== (isOnTop ? "3" : "2")) return false;
    record.checkNextDt = record.checkNextDt === undefined ? 0 : record.checkNextDt + this.unit;
    return record.checkNextDt > Number(limit);
  }
}

/**
 * Returns whether the guide must still wait, after it has found its target's window (`waitView`) or the target itself
 * (`waitNode`). This delay is a number of search attempts, and each call counts as `unit` of them. The first call runs
 * `onBegin`.
 */
export function isStillWaiting(
  record: RunningRecord,
  wait: "waitView" | "waitNode",
  unit: number,
  onBegin: () => void,
) {
  const [value, counter] = [record[wait], `${wait}dt` as const];
  if (!value) return false;
  const before = record[counter];
  if (before === undefined) onBegin();
  const count = before === undefined ? 0 : before + unit;
  const isOver = count > value;
  record[counter] = isOver ? undefined : count;
  if (isOver) record[wait] = undefined;
  return !isOver;
}
