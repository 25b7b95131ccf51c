/*
 * Calls back after `IDLE_SECONDS` without a restart, as long as this is wanted and the system
 * isn't `OsType.Other`.
 */
import { type ScheduleHandle, Scheduler } from "../Extends/Scheduler";
import { DeviceUtil, OsType } from "../Utils/DeviceUtil";

const IDLE_SECONDS = 300;

/** Only on mobile devices. */
export class PowerSaving {
  private timer?: ScheduleHandle;
  private _isWanted = false;

  constructor(private readonly startPowerSaving: () => void) {}

  get isWanted() {
    return this._isWanted;
  }
  set isWanted(isWanted: boolean) {
    this._isWanted = isWanted;
    this.restart();
  }

  /** Called at every touch. */
  restart() {
    // Cancelling first keeps timers from piling up, and also ends the countdown when `isWanted`
    // turns false.
    this.stop();
    if (this.isWanted && DeviceUtil.getOsType() !== OsType.Other) {
      this.timer = Scheduler.schedule(this.startPowerSaving, IDLE_SECONDS);
    }
  }

  stop() {
    Scheduler.unschedule(this.timer);
  }
}
