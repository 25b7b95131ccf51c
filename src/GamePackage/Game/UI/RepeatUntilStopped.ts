import { ignoreSecondTap } from "#core";
import type { BindView } from "../FMVC/Core/BindView";

/** Callbacks of an action that repeats itself, such as drawing prizes, and costs something each time. */
export interface RepeatOptions {
  /**
   * The screen or widget whose closing stops the repetition. Leave it out if several windows show the repeated action.
   * Then a model keeps the `RepeatUntilStopped`, each window calls its `scheduleNextStep`, and the feature's main
   * window calls its `stop` when it closes.
   */
  screen?: Pick<BindView, "scheduleOnce" | "unschedule" | "whileOpen">;
  /** Whether the next step of the repeated action is affordable and needs no confirmation by the player. */
  canContinue(): boolean;
  /**
   * Sends a step of the repeated action. Must call `failed` if the step can't be paid, is refused, or is lost with the
   * connection.
   */
  step(failed: () => void): void;
  /** Called when the automatic repetition of an action has started or stopped. */
  onToggle(isOn: boolean): void;
  /** Called with true when the pause before a repetition begins, and with false when the repetition begins. */
  onPause?(isWaiting: boolean): void;
  /** Seconds between the result of an action and the next repetition. Without `screen` there is no pause. */
  pause?: number;
}

/**
 * Repeats an action, such as drawing, fishing or opening, until the player stops it. Also stops when a step fails, the
 * connection is lost, the player can't pay, or its screen closes.
 */
export class RepeatUntilStopped {
  private state: "off" | "asking" | "showing" = "off";

  constructor(private readonly options: RepeatOptions) {}

  get isOn() {
    return this.state !== "off";
  }
  set isOn(isOn) {
    if (isOn) this.start();
    else this.stop();
  }

  /**
   * Starts the repetition with a first step. The repetition is switched on before that step, so that the step can
   * switch it off again if it is refused at once.
   */
  start() {
    ignoreSecondTap();
    this.startAfterManualStep();
    this.step();
  }

  /**
   * Turns on automatic repetition of an action that the player has just started by hand. The first repetition follows
   * once the player has seen this action's result.
   */
  startAfterManualStep() {
    this.state = "asking";
    this.options.screen?.unschedule(this.again);
    this.options.onToggle(true);
  }

  readonly stop = () => {
    ignoreSecondTap();
    this.state = "off";
    this.options.screen?.unschedule(this.again);
    this.options.onToggle(false);
  };

  /** Call this when a step of the repeated action has succeeded and its result is being shown. */
  stepSucceeded() {
    if (this.isOn) this.state = "showing";
  }

  /**
   * Schedules the next step of the repeated action. Call it when the player has seen the result of the previous step.
   * It does nothing while no result is being shown.
   */
  scheduleNextStep() {
    const { pause = 0.5, screen } = this.options;
    if (this.state !== "showing") return;
    if (!this.options.canContinue()) return this.stop();
    if (!screen) return this.again();
    this.options.onPause?.(true);
    screen.scheduleOnce(this.again, pause);
  }

  private readonly again = () => {
    this.state = "asking";
    this.options.onPause?.(false);
    this.step();
  };

  private step() {
    this.options.step(this.options.screen?.whileOpen(this.stop) ?? this.stop);
  }
}
