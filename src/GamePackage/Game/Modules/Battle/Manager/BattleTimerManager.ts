import { type ScheduleHandle, Scheduler } from "#core";
import { reportError } from "#engine";
import { BattleConfigure } from "../Const/BattleConfigure";
import { CallbackList } from "../Structure/CallbackList";

/** `dt`: the step's length in battle seconds, the same at every `speed`. */
export type StepListener = (dt: number, speed: number) => void;

/** For rounding errors, in seconds. */
const TOLERANCE = 0.0001;

interface Pace {
  getBattleSpeed(): number;
  /** Skeletons of fighters are still loading. */
  mustDelayStep?(): boolean;
}

/**
 * The clock of one battle. Steps have a fixed length, so that the same fight takes the same course on every device. At
 * a higher speed there are more steps per frame. On a slow device the battle runs slower, and doesn't catch up.
 */
export class BattleTimerManager {
  private readonly callFuncs = new CallbackList<Parameters<StepListener>>((error) =>
    reportError("a step of the battle failed", error),
  );
  private isRunning = false;
  /** Seconds of real time that no step has used yet. */
  private time = 0;
  /** Steps that are due. Has a fraction at speeds such as 1.5. */
  private due = 0;
  private mainScheduler?: ScheduleHandle;

  constructor(private readonly battleUtil: Pace) {}

  /** To check for leaks. */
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

  /** In battle time, but not before the next step. Returns a function that cancels the call. */
  after(seconds: number, callback: () => void) {
    let left = seconds - TOLERANCE;
    const listener = this.listen((dt) => {
      left -= dt;
      if (left > 0) return;
      this.ignore(listener);
      callback();
    });
    return () => this.ignore(listener);
  }

  destroy() {
    Scheduler.unschedule(this.mainScheduler);
    this.callFuncs.clear();
  }

  update(frameSeconds: number) {
    const { FrameDuration } = BattleConfigure;
    this.time += frameSeconds;
    if (this.time + TOLERANCE < FrameDuration) return;
    const isHalted = !this.isRunning || this.battleUtil.mustDelayStep?.();
    // Frames rarely end exactly with a step, so the rest counts for the next frame.
    this.time = isHalted ? 0 : Math.min(this.time - FrameDuration, FrameDuration);
    if (isHalted) return;
    const speed = this.battleUtil.getBattleSpeed();
    // A step may pause or end the battle.
    for (this.due += speed; this.due >= 1 && this.isRunning; this.due--)
      this.callFuncs.call(FrameDuration, speed);
    this.due %= 1;
  }
}
