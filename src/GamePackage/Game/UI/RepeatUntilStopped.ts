import { ignoreSecondTap } from "#core";
import type { BindView } from "../FMVC/Core/BindView";

export interface RepeatOptions {
  /**
   * The repetition stops when this closes. Leave it out if a model keeps the `RepeatUntilStopped`, for example because
   * several windows show the action. The feature must then stop it when the player leaves.
   */
  screen?: Pick<BindView, "scheduleOnce" | "unschedule" | "whileOpen">;
  /** Whether the next step is affordable and needs no confirmation by the player. */
  canContinue(): boolean;
  /** Must call `failed` or `stop` if the step can't be paid, is refused, or is lost with the connection. */
  step(failed: () => void): void;
  onToggle(isOn: boolean): void;
  onPause?(isWaiting: boolean): void;
  /** Seconds between a result and the next step. Without `screen` there is no pause. */
  pause?: number;
}

/** Repeats a draw or a similar action. */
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

  /** Switched on before the first step, so that an immediate refusal can switch it off again. */
  start() {
    ignoreSecondTap();
    this.startAfterManualStep();
    this.step();
  }

  /** The first repetition follows once the player has seen the result of the manual step. */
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

  /** Call it when the result is being shown. */
  stepSucceeded() {
    if (this.isOn) this.state = "showing";
  }

  /** Call it when the player has seen the result of the previous step. */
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
