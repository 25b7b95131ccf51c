import { Scheduler } from "#core";

export interface RotationCallbacks {
  onAngleChange(angle: number): void;
  onRotationEnd(): void;
}

/** `share` is the elapsed fraction of the duration. */
export type Easing = (from: number, to: number, share: number) => number;

export const easeOut: Easing = (from, to, share) => from + (to - from) * (2 * share - share ** 2);

/** Animates a rotation, such as that of a wheel of fortune, until it stops at a given angle. */
export class ActivityLuckyPlateAngle {
  private duration = 0;
  private elapsed = 0;
  private from = 0;
  private to = 0;
  private ease = easeOut;
  private timer?: ReturnType<typeof Scheduler.schedule>;

  constructor(private target?: RotationCallbacks) {}

  init(duration: number, from: number, to: number, ease = easeOut) {
    Object.assign(this, { duration, from, to, ease, elapsed: 0 });
  }

  start() {
    this.stop();
    this.timer = Scheduler.schedule(this.turn);
  }

  stop() {
    Scheduler.unschedule(this.timer);
    this.timer = undefined;
  }

  exit() {
    this.stop();
    this.target = undefined;
  }

  set curAngle(angle: number) {
    this.target?.onAngleChange(Math.min(angle, this.to));
  }

  private readonly turn = (seconds: number) => {
    this.elapsed += seconds;
    // The rotation must stop at the right angle even after a long frame.
    const share = Math.min(1, this.elapsed / this.duration);
    this.curAngle = this.ease(this.from, this.to, share);
    if (share < 1) return;
    this.stop();
    this.target?.onRotationEnd();
  };
}
