/*
 * Plays a component's steps against a frame clock. play() resets the time and the step states and
 * registers advance(), which adds the scaled frame time and lets showCurrentState() write the
 * value of each due step to its target. A step goes from waiting through running to done; a
 * further pass puts them all back to waiting, and showStart() then writes the starting values
 * again. Both starting and ending go through halt(), so at most one clock callback is registered.
 */
import { Clock, easeOf, FramePhase, published, runSafely } from "#engine";
import type { StepData, TransitionData } from "./packageFormat";
import type { UIComponent } from "./UIComponent";
import type { UIObject } from "./UIObject";

/**
 * Lies at the same index as its step in `steps`; play() makes new ones.
 */
interface StepState {
  /** Set when the step begins, like `from`. */
  target: UIObject | null;
  from: any;
  /** In the transition's current pass. */
  state: "waiting" | "running" | "done";
}

const newStepState = (): StepState => ({ target: null, from: undefined, state: "waiting" });

/**
 * An animation of a component's design: steps on a timeline. Unless it plays automatically, it also runs while the
 * component is hidden, so that its end callback is still called.
 */
export class UITransition {
  readonly name: string;
  readonly autoPlay: boolean;
  /** Of one pass in seconds, at normal speed. */
  readonly totalDuration: number;
  timeScale = 1;

  /**
   * In seconds, negative while the start delay runs.
   */
  private time = 0;
  private remainingPasses = 0;
  private onEnd?: () => void;
  private readonly steps: readonly StepData[];
  private states: StepState[] = [];
  /**
   * Set exactly while the animation plays, the start delay included; `playing` relies on this.
   */
  private stopClock?: () => void;

  constructor(
    private readonly owner: UIComponent,
    private readonly data: TransitionData,
  ) {
    this.name = data.name;
    this.autoPlay = !!data.autoPlay;
    // Sorting a copy leaves the design data in its own order. showStart() needs the earliest step
    // first, and of two due steps for the same property the later one must write last.
    this.steps = [...data.steps].sort((a, b) => a.time - b.time);
    // Without the 0, a transition that has no steps would last -Infinity.
    this.totalDuration = Math.max(0, ...this.steps.map(endOf));
  }

  get playing() {
    return !!this.stopClock;
  }

  /** From the beginning, even if the animation is already playing. `times` -1 means endlessly. */
  play(onEnd?: (() => void) | null, times = 1, delay = 0) {
    if (!this.owner.isValid) return;
    this.halt();
    this.onEnd = onEnd ?? undefined;
    this.remainingPasses = times < 0 ? Number.POSITIVE_INFINITY : times;
    this.time = -delay;
    this.states = this.steps.map(newStepState);
    this.stopClock = Clock.onFrame((dt) => this.advance(dt), FramePhase.Tween);
    // Without a delay the first values are written at once instead of in the next frame.
    if (delay <= 0) this.showCurrentState();
  }

  stop(setToComplete = true, callBack = false) {
    if (!this.playing) return;
    this.halt();
    if (setToComplete) {
      // With an endless step this is Infinity, which also counts as past its last repeat, so that
      // it ends on `to`. Steps that were still waiting are carried out too, sounds included.
      this.time = this.totalDuration;
      this.showCurrentState();
    }
    const { onEnd } = this;
    // Cleared before the call, because the callback may call play() with a callback of its own,
    // which would be lost if this came afterwards.
    this.onEnd = undefined;
    if (callBack) onEnd?.();
  }

  setToStart() {
    this.halt();
    this.showStart();
  }

  /**
   * Writes `from` just for the earliest step of each action and target. With alpha steps 0 to 1
   * and then 1 to 0, the target starts at 0; writing the second `from` too would leave it at 1.
   */
  private showStart() {
    const seen = new Set<string>();
    for (const step of this.steps) {
      const what = `${step.action} ${step.target}`;
      if (!seen.has(what) && step.from !== undefined) this.write(step, step.from);
      seen.add(what);
    }
  }

  /** Called when the component is disposed. */
  end() {
    this.halt();
    this.onEnd = undefined;
  }

  /**
   * Playback starts over, with its delay, when the component becomes active again. Becoming
   * inactive leaves the properties at the values they have reached.
   */
  ownerActive(active: boolean) {
    const { autoPlay } = this.data;
    if (!autoPlay) return;
    if (active) this.play(null, autoPlay.times, autoPlay.delay);
    else this.stop(false);
  }

  private halt() {
    this.stopClock?.();
    this.stopClock = undefined;
  }

  private advance(dt: number) {
    // The start delay is scaled too, as it is part of the same time.
    this.time += dt * this.timeScale;
    if (this.time < 0) return;
    this.showCurrentState();
    if (this.time < this.totalDuration) return;
    if (--this.remainingPasses > 0) {
      // The surplus is carried over so that passes don't drift: with a duration of 0.5, a time of
      // 0.52 continues at 0.02.
      this.time = Math.max(0, this.time - this.totalDuration);
      for (const running of this.states) running.state = "waiting";
      return;
    }
    this.halt();
    const { onEnd } = this;
    this.onEnd = undefined;
    if (onEnd) runSafely(`the end callback of the transition ${this.name} failed`, onEnd);
  }

  private showCurrentState() {
    if (this.states.every(({ state }) => state === "waiting")) this.showStart();
    for (let index = 0; index < this.steps.length; index++) {
      const step = this.steps[index]!;
      const running = this.states[index] ?? newStepState();
      // A finished step must not write again, or it would compete with a later step for the same
      // property.
      if (running.state === "done" || this.time < step.time) continue;
      if (!step.duration || (!Array.isArray(step.to) && typeof step.to !== "number")) {
        running.state = "done";
        this.write(step, step.to);
        continue;
      }
      if (running.state === "waiting") {
        running.state = "running";
        running.target = this.targetOf(step);
        // Read once, when the step begins. Reading it in each frame would start from values that
        // this step has already changed.
        running.from = step.from ?? this.read(step);
      }
      // With a duration of 0.2, `repeat` 2 and `yoyo`, `last` is 3. After 0.25 seconds `passed` is
      // 1.25, so pass 1 is at 0.25 and, running backwards, is eased from 0.75.
      const passed = (this.time - step.time) / step.duration;
      const last =
        step.repeat === undefined ? 1 : step.repeat < 0 ? Number.POSITIVE_INFINITY : step.repeat + 1;
      if (passed >= last) running.state = "done";
      const pass = passed >= last ? last - 1 : Math.floor(passed);
      const progress = passed >= last ? 1 : passed - pass;
      const easedProgress = easeOf(step.ease ?? "quadOut")(
        step.yoyo && pass % 2 === 1 ? 1 - progress : progress,
      );
      this.write(step, lerp(running.from, step.to, easedProgress), progress, running.target);
    }
  }

  private targetOf({ target }: StepData): UIObject | null {
    return target === "" ? this.owner : this.owner.getChild(target);
  }

  /**
   * Where a step without `from` begins. An `xy` step gets zeros, since write() applies it as an
   * offset, and a shake gets its own `to`, which keeps its strength constant.
   */
  private read(step: StepData): any {
    const target = this.targetOf(step);
    if (!target) return step.to;
    switch (step.action) {
      case "size":
        return [target.width, target.height];
      case "scale":
        return [target.scaleX, target.scaleY];
      case "pivot":
        return [target.pivotX, target.pivotY];
      case "alpha":
      case "rotation":
        return target[step.action];
      case "shake":
        return step.to;
      default:
        return Array.isArray(step.to) ? step.to.map(() => 0) : 0;
    }
  }

  /**
   * A null target, as kept in a step's state, is not looked up again; the default applies just
   * when the argument is left out.
   */
  private write(step: StepData, value: any, progress = 1, target = this.targetOf(step)) {
    if (!target?.isValid) return;
    switch (step.action) {
      case "xy":
        return target.setOffset(value[0], value[1]);
      case "size":
        return target.setSize(value[0], value[1]);
      case "scale":
        return target.setScale(value[0], value[1]);
      case "alpha":
        target.alpha = value;
        return;
      case "pivot":
        return target.setPivot(value[0], value[1]);
      case "skew":
        target.node.skewX = value[0];
        return;
      case "shake": {
        // Progress 1, also the default, puts the target back to offset 0, so that a shake leaves
        // no displacement behind.
        const amplitude = progress >= 1 ? 0 : value[0];
        return target.setOffset((Math.random() * 2 - 1) * amplitude, (Math.random() * 2 - 1) * amplitude);
      }
      case "sound":
        published("UISounds")?.play(value);
        return;
      case "play":
        (target as UIComponent).getTransition?.(value)?.play();
        return;
      case "page": {
        const controller = (target as UIComponent).getController?.(value[0]);
        if (controller) controller.selectedPage = String(value[1]);
        return;
      }
      default:
        Reflect.set(target, step.action, value);
    }
  }
}

/**
 * `repeat` counts the additional runs: time 0.5, duration 0.2 and repeat 2 end at 1.1.
 */
function endOf({ time, duration = 0, repeat = 0 }: StepData) {
  return repeat < 0 ? Number.POSITIVE_INFINITY : time + duration * (repeat + 1);
}

/**
 * Arrays are blended by element, so `from` needs as many as `to`: [0, 10] to [20, 30] at 0.25
 * gives [5, 15].
 */
function lerp(from: any, to: any, progress: number) {
  if (typeof to === "number") return from + (to - from) * progress;
  return to.map((end: number, index: number) => from[index] + (end - from[index]) * progress);
}

declare global {
  interface PublishedClasses {
    /** Plays the sounds that UI designs name. Set by the game's `SoundManager`. */
    UISounds: { play(sound: string): void };
  }
}
