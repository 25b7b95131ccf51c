/*
 * Keeps at most one timer per name: starting a timer under a name in use first cancels the old
 * one, whose handle would otherwise be lost.
 */
import { type ScheduleHandle, Scheduler } from "#core";

export class NamedTimers<Name extends string> {
  private readonly running = new Map<Name, ScheduleHandle>();

  once(name: Name, seconds: number, callback: () => void) {
    this.stop(name);
    this.running.set(name, Scheduler.scheduleOnce(seconds, callback));
  }

  every(name: Name, seconds: number, callback: () => void) {
    this.stop(name);
    this.running.set(name, Scheduler.schedule(callback, seconds));
  }

  stop(name: Name) {
    Scheduler.unschedule(this.running.get(name));
    this.running.delete(name);
  }

  stopAll() {
    // A Map allows deleting the current key during iteration.
    for (const name of this.running.keys()) this.stop(name);
  }
}
