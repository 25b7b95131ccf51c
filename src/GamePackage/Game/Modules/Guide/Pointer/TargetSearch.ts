import { type ScheduleHandle, Scheduler, type View, ViewManager } from "#core";
import { parseList, type RunningRecord } from "../guideTableTypes";
import { isNamed } from "./findTarget";

export enum SearchOutcome {
  Shown,
  NoWindow,
  WaitingAfterWindow,
  NoNode,
  WaitingAfterNode,
  OffScreen,
}

export interface SearchPage {
  attempt(elapsed: number, unit: number): SearchOutcome;
  topWindow(): View | undefined;
  unlock(): void;
  giveUp(): void;
}

/** Time is counted in tenths of a second. Each pause between two attempts is one tenth longer than the last. */
const TENTHS = 10;
const USUAL_LOCK = 1;
/** Seconds added to a long `waitView` or `waitNode`, whose attempts count as one second each here. */
const LOCK_MARGIN = 0.2;
/** Seconds after which a long search unlocks the screen. */
const UNLOCK_AFTER = { first: 5, every: 10 };

/** Gives up at the limit that the guide's record sets. */
export class TargetSearch {
  /** The search unlocks the screen after the record's lock time, unless it was locked or unlocked meanwhile. */
  ownsLock = true;
  private nextUnlock = UNLOCK_AFTER.first;
  private timer?: ScheduleHandle;
  private elapsed = 0;
  private pause = 0;

  constructor(
    private readonly record: RunningRecord,
    private readonly page: SearchPage,
    private top = page.topWindow(),
  ) {}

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

  /** A new window in front restarts the pauses and the count of attempts, but not a limit in seconds. */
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
    // The target may be on the page that is loading.
    if (ViewManager.loadingSign.isExpecting) return false;
    const isOnTop = windows.some((name) => isNamed(this.page.topWindow(), name));
    if (rule !== (isOnTop ? "3" : "2")) return false;
    record.checkNextDt = record.checkNextDt === undefined ? 0 : record.checkNextDt + this.unit;
    return record.checkNextDt > Number(limit);
  }
}

/** The first call runs `onBegin`; each further one counts as `unit` attempts. */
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
