import { ignoreSecondTap } from "#core";
import type { BindView } from "../FMVC/Core/BindView";

/** What a run does that goes on by itself, and pays for each of its steps. */
export interface AutoRepeatOptions {
  /**
   * The screen or widget with which it ends. Where several windows show a run, their model keeps it: then it has none,
   * the windows set its pace, and the one that it belongs to stops it as it closes.
   */
  screen?: Pick<BindView, "scheduleOnce" | "unschedule" | "whileOpen">;
  /** Whether the next step can be paid, and needs no question to the player. */
  canContinue(): boolean;
  /** Sends a step. `failed` must run when it can't be paid, is refused, or gets lost with its line. */
  step(failed: () => void): void;
  /** It has begun, or ended. */
  onToggle(isOn: boolean): void;
  /** The pause before a step has begun, or ended. */
  onPause?(isWaiting: boolean): void;
  /** Seconds between what a step has brought and the next step. */
  pause?: number;
}

/**
 * Draws, fishes or opens again and again until the player stops it. It ends by itself when a step is refused, the line
 * is lost, the purse is empty or its screen closes.
 */
export class AutoRepeat {
  private state: "off" | "asking" | "showing" = "off";

  constructor(private readonly ways: AutoRepeatOptions) {}

  get isOn() {
    return this.state !== "off";
  }
  set isOn(isOn) {
    if (isOn) this.start();
    else this.stop();
  }

  /** Takes the first step itself. It is on before that: whoever turned it on afterwards would miss a refusal. */
  start() {
    ignoreSecondTap();
    this.startAfterManualStep();
    this.step();
  }

  /** Goes on from a step that the player has taken by hand, once that has brought something. */
  startAfterManualStep() {
    this.state = "asking";
    this.ways.screen?.unschedule(this.again);
    this.ways.onToggle(true);
  }

  readonly stop = () => {
    ignoreSecondTap();
    this.state = "off";
    this.ways.screen?.unschedule(this.again);
    this.ways.onToggle(false);
  };

  /** A step has brought something. */
  stepSucceeded() {
    if (this.isOn) this.state = "showing";
  }

  /** The player has seen what came last, so the next step may follow. Before anything has come, this does nothing. */
  scheduleNextStep() {
    const { pause = 0.5, screen } = this.ways;
    if (this.state !== "showing") return;
    if (!this.ways.canContinue()) return this.stop();
    if (!screen) return this.again();
    this.ways.onPause?.(true);
    screen.scheduleOnce(this.again, pause);
  }

  private readonly again = () => {
    this.state = "asking";
    this.ways.onPause?.(false);
    this.step();
  };

  private step() {
    this.ways.step(this.ways.screen?.whileOpen(this.stop) ?? this.stop);
  }
}
