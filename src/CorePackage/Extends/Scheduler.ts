import { Clock, monotonicNow, runSafely, Timers } from "#engine";

export interface ScheduleHandle {
  /** Unique number. */
  readonly sign: number;
  readonly callback: (dt: number) => void;
}

/**
 * Timers in frame time. They go on when a screen closes, so each screen must cancel its own. A timer runs at most once
 * per frame, and ends if its callback throws.
 */
export class Scheduler {
  /** By `sign`. */
  static readonly stack = new Map<number, ScheduleHandle>();
  private static sign = 1;
  private static timers = new Timers();

  /** Calls back every `interval` seconds with the seconds since the last call. `repeat` 0 means endlessly. */
  static schedule(callback: (dt: number) => void, interval = 0, repeat = 0): ScheduleHandle {
    const startFrame = Clock.frame;
    let calls = 0;
    const handle: ScheduleHandle = {
      sign: Scheduler.sign++,
      callback(dt) {
        if (Clock.frame === startFrame) return;
        if (++calls === repeat) Scheduler.unschedule(handle);
        try {
          callback(dt);
        } catch (error) {
          Scheduler.unschedule(handle);
          throw error;
        }
      },
    };
    Scheduler.timers.add(handle.callback, interval, Number.POSITIVE_INFINITY);
    Scheduler.stack.set(handle.sign, handle);
    return handle;
  }

  static scheduleLasting(callback: () => void, interval: number) {
    return Scheduler.schedule(() => runSafely("a call of a lasting timer failed", callback), interval);
  }

  static scheduleOnce(delay: number, callback: (dt: number) => void) {
    return Scheduler.schedule(callback, delay, 1);
  }

  /** In real time, which also passes while the device sleeps. */
  static scheduleByDate(delay: number, callback: () => void) {
    const due = monotonicNow() + 1000 * delay;
    const handle = Scheduler.schedule(() => {
      if (monotonicNow() < due) return;
      Scheduler.unschedule(handle);
      callback();
    }, 1);
    return handle;
  }

  static scheduleNextFrame(callback: (dt: number) => void) {
    return Scheduler.schedule(callback, 0, 1);
  }

  static unschedule(handle: ScheduleHandle | undefined | null | false) {
    if (!handle || !Scheduler.stack.delete(handle.sign)) return;
    Scheduler.timers.remove(handle.callback);
  }

  static unscheduleScriptEntry = Scheduler.unschedule;

  static unscheduleAll() {
    Scheduler.timers.clear();
    Scheduler.stack.clear();
  }

  static {
    Clock.onFrame((dt) => Scheduler.timers.advance(dt));
  }
}
