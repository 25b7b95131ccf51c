import { type ScheduleHandle, Scheduler } from "#core";
import { monotonicNow, runSafely } from "#engine";
import { Queue } from "../Utils/Queue";

type Check = () => void;

/**
 * Runs the features' red-dot checks, spread over ticks. A check that is requested several times is queued once for each
 * owner.
 */
export class RedUpdateManager {
  /**
   * Milliseconds after which no further check starts in the same tick. Changes with the player's frame rate setting.
   */
  static frameTime = 33;
  /** By priority: 1 low, 2 middle, 3 high. */
  private static queues = newQueues();
  private static waiting = new Map<Check, Set<unknown>>();
  private static timer?: ScheduleHandle;

  static regCheck(check: Check | undefined, owner: unknown, priority: 1 | 2 | 3 = 2) {
    if (!check) return;
    const owners = RedUpdateManager.waiting.get(check) ?? new Set();
    if (owners.has(owner)) return;
    RedUpdateManager.waiting.set(check, owners.add(owner));
    RedUpdateManager.queues[priority].enqueue({ check, owner });
  }

  static startRedCheck() {
    RedUpdateManager.timer ??= Scheduler.schedule(RedUpdateManager.handleRedCheck, 0.005);
  }

  static stopRedCheck() {
    Scheduler.unschedule(RedUpdateManager.timer);
    RedUpdateManager.timer = undefined;
  }

  static clear() {
    RedUpdateManager.stopRedCheck();
    RedUpdateManager.waiting.clear();
    RedUpdateManager.queues = newQueues();
  }

  private static handleRedCheck() {
    const end = monotonicNow() + RedUpdateManager.frameTime;
    const { queues, waiting } = RedUpdateManager;
    do {
      const next = queues[3].dequeue() ?? queues[2].dequeue() ?? queues[1].dequeue();
      if (!next) return;
      waiting.get(next.check)?.delete(next.owner);
      runSafely("a red-dot check failed", () => next.check.call(next.owner));
    } while (monotonicNow() <= end);
  }
}

function newQueues() {
  const queue = () => new Queue<{ check: Check; owner: unknown }>();
  return { 1: queue(), 2: queue(), 3: queue() };
}
