import { type ScheduleHandle, Scheduler } from "#core";
import { reportError } from "#engine";
import { BattleConfigure } from "../Const/BattleConfigure";
import { Listeners } from "../Structure/Listeners";

/** Gets the battle seconds of a step, and the speed that is in them. */
export type StepListener = (dt: number, speed: number) => void;

/** Seconds by which a step may come early. */
const TOLERANCE = 0.0001;

/**
 * The clock of one battle: steps of a fixed length, one in a frame at most. A slow device slows the battle down; it
 * never catches up.
 */
export class BattleTimerManager {
  private readonly callFuncs = new Listeners<Parameters<StepListener>>((error) =>
    reportError("a step of the battle failed", error),
  );
  private isRunning = false;
  private time = 0;
  private mainScheduler?: ScheduleHandle;

  constructor(private readonly battleUtil: { getBattleSpeed(): number }) {}

  /** A number that must stay level however long a battle runs. */
  get listenerCount() {
    return this.callFuncs.size;
  }

  start() {
    this.resume();
    this.mainScheduler ??= Scheduler.schedule((dt) => this.update(dt));
  }

  pause() {
    this.isRunning = false;
  }

  stop() {
    this.pause();
  }

  resume() {
    this.isRunning = true;
  }

  listen(listener: StepListener) {
    this.callFuncs.add(listener);
    return listener;
  }

  ignore(listener: StepListener | undefined) {
    if (listener) this.callFuncs.remove(listener);
  }

  /** For good. */
  destroy() {
    Scheduler.unschedule(this.mainScheduler);
    this.callFuncs.clear();
  }

  update(frameSeconds: number) {
    this.time += frameSeconds;
    if (this.time + TOLERANCE < BattleConfigure.FrameDuration) return;
    this.time = 0;
    const speed = this.battleUtil.getBattleSpeed();
    if (this.isRunning) this.callFuncs.call(BattleConfigure.FrameDuration * speed, speed);
  }
}
