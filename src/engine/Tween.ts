/*
 * Moves numbers over time in steps that run one after another, driven by one callback per frame of
 * `Clock`. The builder methods only append steps; `start` rewinds the tween and puts it in a
 * static list, which `advanceAll` goes through each frame. `run` then plays steps up to the
 * accumulated time and carries what is left into the next step. Tweens inside `parallel` aren't in
 * that list: the outer one sets their time with `seek`. The functions at the end use a tween of an
 * empty object as a timer.
 */
import { Clock, FramePhase } from "./Clock";
import { type Ease, type EaseName, easeOf } from "./ease";
import { reportError } from "./errorReporting";

/** Any object with numbers to animate. If its `isValid` becomes false, its tweens end without an error. */
type Target = object & { isValid?: boolean; activeInHierarchy?: boolean };
type Numbers<T> = { [Key in keyof T]?: number };

/**
 * Called in this order: `begin` once, `progress` at least once and finally with exactly 1, then
 * `end`.
 */
interface Step {
  duration: number;
  begin?(): void;
  /** `share`: from 0 to 1. */
  progress?(share: number): void;
  end?(): void;
}

/**
 * Animates numeric properties step by step: `tween(node).to(0.2, { x: 40 }, "quadOut").call(done).start()`. Tweens of a
 * node pause while the node is hidden.
 */
export class Tween<T extends Target = Target> {
  private static running: Tween<any>[] = [];

  tag = 0;
  private steps: Step[] = [];
  private index = 0;
  private time = 0;
  private isEndless = false;
  private hasStepBegun = false;
  private stopped = true;

  constructor(private readonly target: T) {}

  to(duration: number, goal: Numbers<T>, ease?: Ease | EaseName) {
    return this.move(duration, ease, (key) => [this.read(key), goal[key as keyof T]!], Object.keys(goal));
  }

  /**
   * `change` counts from the value at the start of the step, so a repeated tween adds it again
   * each time.
   */
  by(duration: number, change: Numbers<T>, ease?: Ease | EaseName) {
    return this.move(
      duration,
      ease,
      (key) => [this.read(key), this.read(key) + change[key as keyof T]!],
      Object.keys(change),
    );
  }

  from(duration: number, start: Numbers<T>, ease?: Ease | EaseName) {
    return this.move(duration, ease, (key) => [start[key as keyof T]!, this.read(key)], Object.keys(start));
  }

  tweenNumber(
    duration: number,
    from: number,
    to: number,
    onStep: (value: number) => void,
    ease?: ValueTween["ease"],
  ) {
    const curve = easeOf(ease);
    return this.add({ duration, progress: (share) => onStep(from + (to - from) * curve(share)) });
  }

  /** Adds up to `height` to y, and returns to the start. */
  jump(duration: number, height: number) {
    let startY = 0;
    return this.add({
      duration,
      begin: () => (startY = this.read("y")),
      // A parabola: at half time, 4 * height * 0.5 * 0.5 is the full height.
      progress: (share) => this.write("y", startY + 4 * height * share * (1 - share)),
    });
  }

  delay(seconds: number) {
    return this.add({ duration: seconds });
  }

  call(callback: () => void) {
    return this.add({ duration: 0, end: callback });
  }

  /**
   * Don't start the others: this step moves them. It lasts as long as the longest of them does
   * now; steps added to them later don't count.
   */
  parallel(...others: Tween<any>[]) {
    const duration = Math.max(0, ...others.map((other) => other.duration));
    return this.add({
      duration,
      begin: () => {
        for (const other of others) other.restart();
      },
      progress: (share) => {
        for (const other of others) other.seek(share * duration);
      },
    });
  }

  /** Also repeats steps that are added later. */
  repeat() {
    this.isEndless = true;
    return this;
  }

  tagged(tag: number) {
    this.tag = tag;
    return this;
  }

  start() {
    this.restart();
    // A tween that has just been stopped may still be in the list.
    if (this.stopped && !Tween.running.includes(this)) Tween.running.push(this);
    this.stopped = false;
    return this;
  }

  /**
   * Leaves the target's values as they are. `start` then begins at the first step again, not where
   * it stopped.
   */
  stop() {
    this.stopped = true;
  }

  get isRunning() {
    return !this.stopped;
  }

  get duration(): number {
    return this.steps.reduce((sum, step) => sum + step.duration, 0);
  }

  /**
   * Tweens inside a `parallel` aren't found here: they stop with the outer one, whose target and
   * tag count.
   */
  static stopTarget(target: object, tag?: number) {
    for (const tween of Tween.running) {
      if (tween.target === target && (tag === undefined || tween.tag === tag)) tween.stop();
    }
  }

  static get runningCount() {
    return Tween.running.filter((tween) => !tween.stopped).length;
  }

  private static advanceAll(dt: number) {
    const { running } = Tween;
    if (running.length === 0) return;
    // Tweens started by a callback during the loop wait for the next frame.
    const count = running.length;
    for (let index = 0; index < count; index++) {
      const tween = running[index]!;
      if (tween.stopped) continue;
      try {
        tween.advance(dt);
      } catch (error) {
        tween.stop();
        reportError("a tween failed", error);
      }
    }
    let kept = 0;
    // Closes the gaps in place and keeps the order, including tweens added meanwhile: A, stopped
    // B, C becomes A, C.
    for (const tween of running) if (!tween.stopped) running[kept++] = tween;
    if (kept < running.length) running.length = kept;
  }

  private advance(dt: number) {
    const { target } = this;
    if (target.isValid === false) return this.stop();
    if (target.activeInHierarchy === false) return;
    this.time += dt;
    this.run();
  }

  /** Up to `this.time`, which counts from the start of the current step. */
  private run() {
    for (;;) {
      const step = this.steps[this.index];
      if (!step) {
        // Without the check for 0, an endless tween of steps that take no time would loop forever
        // here.
        if (!this.isEndless || this.duration === 0) return this.stop();
        this.index = 0;
        continue;
      }
      if (!this.hasStepBegun) {
        this.hasStepBegun = true;
        step.begin?.();
      }
      // Frame times add up inexactly: 0.7 + 0.1 is just below 0.8, and would cost another frame.
      const done = this.time >= step.duration - TOLERANCE;
      // A step of duration 0 is always done, so this never divides by 0.
      step.progress?.(done ? 1 : this.time / step.duration);
      if (!done) return;
      this.time = Math.max(0, this.time - step.duration);
      // Moves on before `end`, whose callback may call `start` and set the index back to 0.
      this.index++;
      this.hasStepBegun = false;
      step.end?.();
      // A callback may have stopped this tween. Those inside `parallel` count as stopped all the
      // time, but aren't in the list and must go on.
      if (this.stopped && Tween.running.includes(this)) return;
    }
  }

  private restart() {
    this.index = 0;
    this.time = 0;
    this.hasStepBegun = false;
  }

  /** To a time given by another tween. Each step on the way begins and ends exactly once. */
  private seek(time: number) {
    let start = 0;
    for (let index = 0; index < this.index; index++) start += this.steps[index]!.duration;
    this.time = time - start;
    if (this.index < this.steps.length) this.run();
  }

  private move(
    duration: number,
    ease: Ease | EaseName | undefined,
    range: (key: string) => [from: number, to: number],
    keys: string[],
  ) {
    const curve = easeOf(ease);
    let ranges: [key: string, from: number, to: number][] = [];
    return this.add({
      duration,
      // Read only now, so that the step starts from where earlier steps have left the target.
      begin: () => (ranges = keys.map((key) => [key, ...range(key)])),
      progress: (share) => {
        const easedShare = curve(share);
        for (const [key, from, to] of ranges) this.write(key, from + (to - from) * easedShare);
      },
    });
  }

  private add(step: Step) {
    this.steps.push(step);
    return this;
  }

  private read(key: string) {
    return (this.target as Record<string, number>)[key]!;
  }

  private write(key: string, value: number) {
    (this.target as Record<string, number>)[key] = value;
  }

  static {
    Clock.onFrame((dt) => Tween.advanceAll(dt), FramePhase.Tween);
  }
}

const TOLERANCE = 1e-6;

export const tween = <T extends Target>(target: T) => new Tween(target);

export interface ValueTween {
  onStep(value: number): void;
  onEnd?(): void;
  ease?: Ease | EaseName | string;
  delay?: number;
}

/** Returns a function that stops it without calling `onEnd`. */
export function tweenValue(
  from: number,
  to: number,
  seconds: number,
  { onStep, onEnd, ease, delay = 0 }: ValueTween,
) {
  // An empty target is never hidden or destroyed, so this runs until it is finished or stopped.
  const running = new Tween({});
  if (delay) running.delay(delay);
  running.tweenNumber(seconds, from, to, onStep, ease);
  if (onEnd) running.call(onEnd);
  running.start();
  return () => running.stop();
}

/** In frame time. */
export function later(seconds: number, callback: () => void) {
  const waiting = new Tween({}).delay(seconds).call(callback).start();
  return () => waiting.stop();
}

/** In frame time, because a page that is blocked can't read a reply either. */
export function withTimeout<Result>(seconds: number, promise: Promise<Result>) {
  let cancelTimeout = () => {};
  const end = new Promise<undefined>((resolve) => {
    cancelTimeout = later(seconds, () => resolve(undefined));
  });
  // Undefined if the time runs out first. The promise itself isn't aborted.
  return Promise.race([promise, end]).finally(cancelTimeout);
}
