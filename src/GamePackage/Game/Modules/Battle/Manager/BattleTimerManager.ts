import { type ScheduleHandle, Scheduler } from "#core";
import { reportError } from "#engine";
import { BattleConfigure } from "../Const/BattleConfigure";
import { CallbackList } from "../Structure/CallbackList";

/** Gets the battle seconds of a step, always the same, and the battle's speed, which matters only to the eye. */
export type StepListener = (dt: number, speed: number) => void;

/** Seconds by which a step may come early. */
const TOLERANCE = 0.0001;

interface Pace {
  getBattleSpeed(): number;
  /** Whether the step that is due has to wait for another frame. */
  holdsStep?(): boolean;
}

/**
 * The clock of one battle. Its steps have a fixed length, so that the same fight goes the same way on every device; at
 * a higher speed more of them are made in a frame. A slow device slows the battle down; it never catches up.
 */
export class BattleTimerManager {
  private readonly callFuncs = new CallbackList<Parameters<StepListener>>((error) =>
    reportError("a step of the battle failed", error),
  );
  private isRunning = false;
  /** Seconds that no step has used yet. */
  private time = 0;
  /** Steps that are due, where the speed isn't a whole number. */
  private due = 0;
  private mainScheduler?: ScheduleHandle;

  constructor(private readonly battleUtil: Pace) {}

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

  /** Calls back in the step in which so many battle seconds are over, the next one at the earliest. The answer calls it off. */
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

  /** For good. */
  destroy() {
    Scheduler.unschedule(this.mainScheduler);
    this.callFuncs.clear();
  }

  update(frameSeconds: number) {
    const { FrameDuration } = BattleConfigure;
    this.time += frameSeconds;
    if (this.time + TOLERANCE < FrameDuration) return;
    const isHalted = !this.isRunning || this.battleUtil.holdsStep?.();
    // Frames seldom end with a step, so the next one gets what is left: at most a step, and nothing of a halt.
    this.time = isHalted ? 0 : Math.min(this.time - FrameDuration, FrameDuration);
    if (isHalted) return;
    const speed = this.battleUtil.getBattleSpeed();
    // A step may pause the battle, or end it.
    for (this.due += speed; this.due >= 1 && this.isRunning; this.due--)
      this.callFuncs.call(FrameDuration, speed);
    this.due %= 1;
  }
}
