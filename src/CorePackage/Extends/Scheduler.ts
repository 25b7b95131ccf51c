import { Clock, monotonicNow, runSafely, Timers } from "#engine";

export interface ScheduleHandle {
  /** A number that no other timer of this run has. */
  readonly sign: number;
  readonly callback: (dt: number) => void;
}

/**
 * Timers on the frame clock, cancelled by their handle. They belong to nobody: a screen cancels its own
 * when it closes. A timer runs at most once a frame, and is gone after its callback has thrown.
 */
export class Scheduler {
  /** The timers that still run, by `sign`. */
  static readonly stack = new Map<number, ScheduleHandle>();
  private static sign = 1;
  private static timers = new Timers();

  /** Calls back every `interval` seconds with the seconds since the last call; `repeat` 0 is endless. */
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

  /** For what a whole login leans on: a call that fails is logged, and the next one comes all the same. */
  static scheduleLasting(callback: () => void, interval: number) {
    return Scheduler.schedule(() => runSafely("one call of a lasting timer failed", callback), interval);
  }

  static scheduleOnce(delay: number, callback: (dt: number) => void) {
    return Scheduler.schedule(callback, delay, 1);
  }

  /** For what is due at a date: the time in which the device sleeps, and no frame comes, counts too. */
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

  /** Without a handle, or with one that has ended, nothing happens. */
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
