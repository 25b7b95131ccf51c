import { type ScheduleHandle, Scheduler } from "../Extends/Scheduler";
import { DeviceUtil, OsType } from "../Utils/DeviceUtil";

/** Seconds without a touch. */
const IDLE_SECONDS = 300;

/** Lets the screen rest when nobody has touched it for a while, on devices that run on a battery. */
export class PowerSaving {
  private timer?: ScheduleHandle;
  private _isWanted = false;

  constructor(private readonly rest: () => void) {}

  get isWanted() {
    return this._isWanted;
  }
  set isWanted(isWanted: boolean) {
    this._isWanted = isWanted;
    this.restart();
  }

  /** Somebody is there. */
  restart() {
    this.stop();
    if (this.isWanted && DeviceUtil.getOsType() !== OsType.Other) {
      this.timer = Scheduler.schedule(this.rest, IDLE_SECONDS);
    }
  }

  stop() {
    Scheduler.unschedule(this.timer);
  }
}
